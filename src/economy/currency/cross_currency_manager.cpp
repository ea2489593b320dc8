#include "economy/currency/cross_currency_manager.h"

#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

int CrossCurrencyManager::GetCurrency(CrossCurrency currency) {
    if (!HasSave()) return 0;
    ProgressData& progress = *Save()->Progress();
    switch (currency) {
    case CrossCurrency::Coins:
        return progress.Coins();
    case CrossCurrency::Keys:
        return progress.Keys();
    case CrossCurrency::Stars:
        return progress.Stars();
    default:
        return 0;
    }
}

bool CrossCurrencyManager::IsAvaliable(CrossCurrency currency) {
    return currency == CrossCurrency::Coins || currency == CrossCurrency::Keys || currency == CrossCurrency::Stars;
}
