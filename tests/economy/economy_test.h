#pragma once
#include "economy/currency/cross_currency_manager.h"
#include "economy/lives/lives_controller.h"
#include "economy/products/product.h"
#include "engine/text/amount.h"
#include "engine/ui/text.h"
#include "persistence/saves_data.h"
#include "support/started_game.h"

// A settled player in the garden, with 1000 coins, 10 keys, 5 stars and 20 of 50 energy.
struct Economy : StartedGame {
    Economy() : StartedGame("settled") {
        progress->SetCoins(1000);
        progress->SetKeys(10);
        progress->SetStars(5);
        Lives().SetLivesAmount(20);
        Windows()->NotifyActiveWindows(UIEventsValueChangedArgs(UIEventType::ProgressLoaded, 0));
        Frame(5);
    }
    static BaseLives& Lives() { return *LivesController::Instance()->GetLivesFromCollection<StandardLives>(); }
    static ICrossCurrencyManager& Currencies() { return *Game()->CurrencyGetter(); }
    static int Balance(RewardType type) { return Products::SourceOf(type)->GetProductBalance(); }
    // What a game that was killed now would find.
    static Shared<SavesData> OnDisk() { return LocalStorage().GetLocalSaves(); }
    // The number on a counter of the HUD: "coins", "keys", "stars", "energy".
    int Shown(const std::string& counter) { return std::stoi(TextOf(counter + "Count")); }
    // Amounts in it with plain digits.
    std::string TextOf(const std::string& path) {
        return engine::WithPlainAmounts(world.Find(path)->Get<engine::Text>()->GetText());
    }
    void Pass(double seconds) { Frame(int(std::lround(seconds * 10))); }
    void Tap() {
        engine::Input::FeedTouch(1, engine::Touch::Phase::Began, {1270, 400});
        engine::Input::FeedTouch(1, engine::Touch::Phase::Ended, {1270, 400});
    }
    // The game is killed, and started again so much later.
    void Restart(double secondsLater = 0) {
        const Shared<SavesData> found = OnDisk();
        Windows()->ClearToOpenQueue();
        Windows()->AutoCloseAllWindow();
        GlobalStorageController::Storage().SaveUserProgress(found);
        Clock::Advance(secondsLater);
        game->Reset();
        progress = Save()->Progress();
    }
};
