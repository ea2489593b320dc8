/*
 * Gives a test a data folder of its own and a set of settings objects that engine::findAsset hands
 * out by their paths. The constructor empties the folder, resets preferences and the global
 * storage, fills in the few values that saves depend on and then installs the lookup. The
 * destructor takes the lookup away and deletes the folder, so nothing on the disk outlives the
 * test.
 */
#pragma once
#include "core/cipher/string_cipher.h"
#include "core/settings/feature_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "data/language/language.h"
#include "economy/currency/currency_settings.h"
#include "economy/lives/lives_settings.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "persistence/local_storage.h"

#include <filesystem>
#include <map>
#include <unistd.h>

// The settings that a save asks for, and an empty data folder.
struct SaveSettings {
    // The body uses the member folder, because the parameter has been moved from by then.
    explicit SaveSettings(std::string dataFolder) : folder(std::move(dataFolder)) {
        // Emptying comes before the reload, else preferences left there by an earlier run could be
        // read in.
        std::filesystem::remove_all(folder);
        engine::Files::SetDataFolder(folder);
        engine::Preferences::Reload();
        GlobalStorageController::Storage() = {}; // as at a new start

        cipher.initVector = "0123456789abcdef";
        cipher.savePassPhrase = "a1i7z9g9m8a1f3s3";
        currencies.availableCurrency = {{SoftCurrencyType::Coins, 500}, {SoftCurrencyType::Keys, 3}};
        lives.livesData = {{LivesData::LivesType::StandardLives, true, {2, 50, 0}, {}}};
        boosters.boosterSettingsItems = {{BoosterType::Magnet, 3}, {BoosterType::Clock, 0}};
        localization.sheetTitles = {"Common"};
        localization.predefSheetTitle = "Common";
        localization.defaultLangCode = "EN";
        localization.useSystemLanguagePerDefault = false;
        texts.values = {{"plural_forms", "^1$"}};

        const std::map<std::string, engine::Asset*, std::less<>> assets = {
            {"builtin/BoostersSettings", &boosters},
            {"builtin/CipherSettings", &cipher},
            {"builtin/CurrencySettings", &currencies},
            {"builtin/GameSettings", &game},
            {"builtin/GeneralSettings", &general},
            {"builtin/LivesSettings", &lives},
            {"builtin/Match3Settings", &match3},
            {"builtin/Languages/LocalizationSettings", &localization},
            {"builtin/Languages/EN_Common", &texts},
        };
        // The lambda owns a copy of the map, but the pointers in it lead to members of this
        // object. That is why the destructor has to clear findAsset. An unknown path gives null.
        engine::findAsset = [assets](const engine::Class*, std::string_view path) {
            const auto found = assets.find(path);
            return found == assets.end() ? nullptr : found->second;
        };
    }
    ~SaveSettings() {
        Language::Reset();
        engine::findAsset = nullptr;
        std::filesystem::remove_all(folder);
    }

    const std::string folder;
    BoostersSettings boosters;
    CipherSettings cipher;
    CurrencySettings currencies;
    GameSettings game;
    GeneralSettings general;
    LivesSettings lives;
    Match3Settings match3;
    LocalizationSettings localization;
    LanguageAsset texts;
};
