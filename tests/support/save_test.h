/*
 * Gives save tests known starting amounts and direct access to the settings. GameTest sets up the
 * content, the references below are bound to the settings, and only then does the constructor's
 * body overwrite some of them. A test can change more through the same references before it makes
 * a save.
 */
#pragma once
#include "core/cipher/string_cipher.h"
#include "core/settings/feature_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/currency/currency_settings.h"
#include "economy/lives/lives_settings.h"
#include "persistence/local_storage.h"
#include "shop/purchases/i_iap_product.h"
#include "support/game_test.h"

// A new start of the game, with the settings that decide what a new save holds.
struct SaveTest : GameTest {
    SaveTest() {
        // This storage is static and outlives a test, so what an earlier one left must go.
        GlobalStorageController::Storage() = {};
        // Replaces the whole list: coins and keys are the only currencies left in it.
        currencies.availableCurrency = {{SoftCurrencyType::Coins, 500}, {SoftCurrencyType::Keys, 3}};
        lives.livesData = {{LivesData::LivesType::StandardLives, true, {2, 50, 0}, {}}};
        boosters.boosterSettingsItems = {{BoosterType::Magnet, 3}, {BoosterType::Clock, 0}};
    }

    BoostersSettings& boosters = *ResourceManager::GetBoosterSettings();
    CipherSettings& cipher = *ResourceManager::GetResource<CipherSettings>("CipherSettings");
    CurrencySettings& currencies = *ResourceManager::GetCurrencySettings();
    GameSettings& game = *ResourceManager::GetGameSettings();
    GeneralSettings& general = *ResourceManager::GetGeneralSettings();
    LivesSettings& lives = *ResourceManager::GetLivesSettings();
    Match3Settings& match3 = *ResourceManager::GetMatch3Settings();
};

// A purchase for the history. Every Product has the same keys, so two with different prices or
// versions count as the same pack.
struct Product : IIapProduct {
    Product(float price, int version, bool keepsLast = false) : price(price), version(version), keepsLast(keepsLast) {}
    std::string Key() const override { return "pack"; }
    std::string HistoryKey() const override { return "pack"; }
    float PriceUsd() const override { return price; }
    int OfferVersion() const override { return version; }
    bool DontOverrideLastDepositHistory() const override { return keepsLast; }
    float price;
    int version;
    bool keepsLast;
};
