/*
 * Compares the garden a player gets through BeginAnew with the one he gets in a newly made game. A
 * Visitor records the HUD, the open and queued windows and what each working button opens, all
 * into a Seen. The test first takes this record for the expected player, then starts as the other
 * one, changes some state, switches over in the same process and records again. Whatever state
 * survives the switch shows up as a difference between the two records.
 */
#include "core/startup/begin_anew.h"
#include "data/older_game/data_hanler.h"
#include "engine/app/renewal.h"
#include "support/touched_game.h"

// What a player sees over the garden, and where each of its buttons leads. Countdowns go on meanwhile.
struct Seen {
    // Sets drop the order and repeats of what was met, so two gardens compare equal even if their
    // parts are visited in another order.
    std::set<std::string> hud, waiting;
    std::map<std::string, std::string> doors;
};

struct Visitor : TouchedGame {
    using TouchedGame::TouchedGame;
    // GoogleTest leaves this pure virtual; with a body the fixture can be made by hand, outside a
    // TEST macro.
    void TestBody() override {}

    // Blanks the digits in texts with a colon, so that running clocks compare equal: "12:34"
    // becomes "00:00", while "150" keeps its digits.
    static std::string Quiet(const std::string& text) {
        std::string result;
        const bool isTime = text.find(':') != text.npos;
        for (const char c : text) result += isTime && c >= '0' && c <= '9' ? '0' : c;
        return result;
    }
    Ref<BaseDialog> Hud() const { return Windows()->GetWindow(UIConstants::WINDOW_GAME_UI); }

    // Raises the click directly, then waits up to 20 frames for a window other than the HUD. The
    // result is empty if none came in that time.
    std::string WhatOpens(const engine::Button& button) {
        Windows()->AutoCloseAllWindow();
        Frame(10);
        const_cast<engine::Button&>(button).onClick.Raise(button, {});
        std::string opened;
        for (int i = 0; i < 20 && opened.empty(); ++i, Frame())
            for (const Ref<BaseDialog>& window : Windows()->GetActiveWindows())
                if (window != Hud()) opened += window->nameId + " ";
        return opened;
    }

    Seen LookAround() {
        const Hold nobodyCalls = GameEventsQueue::covered.Take();
        Frame(50);
        Seen seen;
        for (const Ref<BaseDialog>& window : Windows()->GetActiveWindows()) seen.waiting.insert(window->nameId);
        for (const Ref<BaseDialog>& window : world.FindAll<BaseDialog>(true))
            if (Windows()->IsInQueue(window)) seen.waiting.insert("then " + window->nameId);
        Windows()->AutoCloseAllWindow();
        Frame(20);
        // Buttons are collected first and pressed after the walk, because a press may change the
        // tree being visited. It may also destroy a later button, hence the check of each Ref
        // below.
        std::vector<Ref<engine::Button>> buttons;
        Hud()->Object().Visit(false, [&](const SceneObject& part) {
            const std::string name = part.LogName();
            if (const auto text = part.Get<engine::Text>()) seen.hud.insert(name + ": " + Quiet(text->GetText()));
            if (const auto image = part.Get<engine::Image>(); image && image->GetSprite())
                seen.hud.insert(name + " = " + image->GetSprite()->LogName());
            if (const auto button = part.Get<engine::Button>(); button && button->Works()) buttons.push_back(button);
            return false;
        });
        for (const Ref<engine::Button>& button : buttons)
            if (button) seen.doors[button->LogName()] = WhatOpens(*button);
        return seen;
    }
};

TEST(BeginAnew, TheNextGardenIsAsAfterAFreshStart) {
    const char* players[] = {"neighbour", "beginner"};
    for (const char* next : players) {
        // The temporary game is destroyed at the end of this statement, before the next one is
        // made.
        const Seen fresh = std::make_unique<Visitor>(next)->LookAround();
        Visitor visitor(next == players[0] ? players[1] : players[0]);
        visitor.LookAround(); // whatever he opens here stays here
        DataHanler::Data().gameSettings.SetPlayerName("Anna"); // as the older game's league shows him
        BeginAnew::prepare = [next] { BecomePlayer(next); };
        BeginAnew::Now();
        ASSERT_TRUE(engine::Renewal::Do(visitor.world));
        // The hook is static, so it would otherwise still switch players in the next round.
        BeginAnew::prepare = {};
        ASSERT_TRUE(visitor.ComesInto("GardenScene"));
        const Seen changed = visitor.LookAround();
        EXPECT_EQ(changed.hud, fresh.hud) << next;
        EXPECT_EQ(changed.waiting, fresh.waiting) << next;
        EXPECT_EQ(changed.doors, fresh.doors) << next;
        // Keeps the comparison from passing merely because both records are empty.
        EXPECT_GT(fresh.doors.size(), 5u);
        EXPECT_EQ(DataHanler::Data().gameSettings.GetPlayerName(), GameSettingsData::DefaultName);
    }
}
