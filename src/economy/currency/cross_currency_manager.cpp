/*
 * Routes each call for a currency to the asset in SO that reports that kind. Reads go through
 * Find, which stays quiet, so an unlisted kind counts as unavailable with a balance of 0. Changes
 * go through Needed, which logs the missing kind and hands back an empty reference, on which they
 * do nothing.
 */
#include "economy/currency/cross_currency_manager.h"

void CrossCurrencyManagerImpl::Describe(ClassInfo<CrossCurrencyManagerImpl>& c) {
    c.Base<Asset>();
    FIELDS(c, SO);
}

// Passes over empty slots; when two assets report the same kind, the first in the list wins.
Ref<ICurrency> CrossCurrencyManagerImpl::Find(CrossCurrency currency) const {
    for (const Ref<ICurrency>& each : SO)
        if (each && each->GetCurrent() == currency) return each;
    return {};
}

Ref<ICurrency> CrossCurrencyManagerImpl::Needed(CrossCurrency currency) const {
    const Ref<ICurrency> found = Find(currency);
    if (!found) Log::Error("There is no currency " + engine::PrintValue(engine::TypeOf<CrossCurrency>(), &currency));
    return found;
}

int CrossCurrencyManagerImpl::GetCurrency(CrossCurrency currency) {
    const Ref<ICurrency> found = Find(currency);
    return found ? found->GetCurrency() : 0;
}

bool CrossCurrencyManagerImpl::IsAvaliable(CrossCurrency currency) {
    const Ref<ICurrency> found = Find(currency);
    return found && found->IsAvailable();
}

void CrossCurrencyManagerImpl::AddCurrency(CrossCurrency currency, int value) {
    if (const Ref<ICurrency> found = Needed(currency)) found->AddCurrency(value);
}

void CrossCurrencyManagerImpl::TakeCurrency(CrossCurrency currency, int value) {
    if (const Ref<ICurrency> found = Needed(currency)) found->TakeCurrency(value);
}

void CrossCurrencyManagerImpl::SetActiveCurrency(CrossCurrency currency, bool status) {
    if (const Ref<ICurrency> found = Needed(currency)) found->SetActiveCurrency(status);
}

// False both for a missing kind and for a currency that refuses.
bool CrossCurrencyManagerImpl::TrySpentCurrency(CrossCurrency currency, int value, bool refreshUI) {
    const Ref<ICurrency> found = Needed(currency);
    return found && found->TrySpentCurrency(value, refreshUI);
}
