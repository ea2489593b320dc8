/*
 * Checks what goes on around the matches: hints, shuffles, pauses, the fit of the board on the
 * screen, pooled effects and the record of tries. Most tests deal a tiny board, let a measured
 * time pass and look at the state just before and just after something is due. The waits add up
 * within a test, so changing one moves every later check. Shuffling is switched on by the tests
 * that need it, after their board has been dealt.
 */
#include "engine/formats/records.h"
#include "engine/ui/canvas.h"
#include "match3/looks/field_camera.h"
#include "match3/looks/fly_animation.h"
#include "match3/looks/pool_manager.h"
#include "match3/statistics/level_stat.h"
#include "support/board_test.h"

using namespace Match3Engine;

struct MatchSession : BoardTest {
    static std::string Flashing() {
        std::string cells;
        // Names come in the order of the board's slots, which the expected texts must follow.
        for (const Ref<Slot>& slot : Board()->allSlots)
            if (slot->GetChip() && slot->GetChip()->IsAnimationPlaying("Hint"))
                cells += BoardText::NameOf(slot->Cell());
        return cells;
    }
    static std::string Sorted() {
        std::string letters = BoardText::Now();
        // With the order gone, two boards compare equal if they hold the same pieces, wherever
        // these lie.
        std::ranges::sort(letters);
        return letters;
    }
};

TEST_F(MatchSession, AHintComesAfterFiveStillSecondsButNotBeforeTheFirstTouch) {
    Deal("c c a c");
    Wait(12);
    EXPECT_EQ(Flashing(), "");
    // The swap makes no match and is undone, yet it counts as the first touch. The five still
    // seconds run from its end, so nothing flashes at 5 and the hint is there at 6.
    BeginSwap("b1", "c1"); // and back
    Wait(5);
    EXPECT_EQ(Flashing(), "");
    Wait(1);
    // Moving d1 to c1 would make three, so the pieces that would match flash and the a between
    // them doesn't.
    EXPECT_EQ(Flashing(), "a1b1d1");
    Tap("c1");
    EXPECT_EQ(Flashing(), "");
}

TEST_F(MatchSession, APowerupThatWasDealtMovesWhileItWaits) {
    Deal("* c 1");
    Wait(7);
    for (const char* cell : {"a1", "c1"}) EXPECT_TRUE(At(cell).GetChip()->IsAnimationPlaying("Idle")) << cell;
}

TEST_F(MatchSession, AHintPrefersAPowerupToBeMadeAndShowsOneWhenThereIsNoMove) {
    // The cherries offer a match of three. The lemon on g2 can drop between f1, h1 and i1 for a
    // match of four, which makes a powerup and is preferred.
    Deal(". . . . . . l . . / c c a c . l b l l");
    Session()->ShowHint();
    EXPECT_EQ(Flashing(), "f1g2h1i1");
    Deal("* c 1 a");
    Session()->ShowHint();
    EXPECT_EQ(Flashing(), "c1");
}

TEST_F(MatchSession, ABoardWithoutAMoveIsShuffledUnlessAPowerupCanBeUsed) {
    const std::string stuck = "c a b l / b l g r / g r c a / c a b ";
    for (const char* corner : {"1", "*", "l"}) {
        Deal(stuck + corner);
        // Noted while shuffling is still off, so this is surely the board as dealt.
        const std::string before = BoardText::Now(), letters = Sorted();
        Session()->mayShuffle = true;
        ++Session()->EventCount;
        Wait(1.1f);
        // Only the corner l leaves nothing to play, so only then is input locked while the pieces
        // are moved. With a bomb or a rainbow there the board must stay as it is.
        EXPECT_EQ(Control()->IsInputLocked(), *corner == 'l');
        Wait(1.6f);
        EXPECT_EQ(Sorted(), letters);
        EXPECT_EQ(BoardText::Now() == before, *corner != 'l');
        Settle();
        EXPECT_FALSE(Control()->IsInputLocked());
    }
}

TEST_F(MatchSession, ABoardThatNoShuffleHelpsBeginsAnew) {
    // Too few of a colour, and enough that can never meet.
    for (const char* rest : {"a b", "c . c . c"}) {
        Deal(std::string("l l g l . ") + rest);
        Session()->mayShuffle = true;
        const std::string dealt = BoardText::Now();
        // The swap lines up three lemons and takes them away, leaving g and the rest without a
        // move. The new beginning also gives the spent move back, hence the zero below.
        Swap("d1", "c1");
        Wait(4);
        Settle();
        EXPECT_TRUE(Shows(dealt));
        EXPECT_EQ(MovesMade(), 0);
        EXPECT_FALSE(Control()->IsInputLocked());
    }
}

TEST_F(MatchSession, NothingFallsInAPauseHoweverOftenItIsAskedFor) {
    Deal("c / a");
    Session()->PauseSession();
    // Pauses don't add up: one ContinueSession below ends both.
    Session()->PauseSession();
    FieldCamera::Instance()->HideField();
    // Empties the lower cell, so that c would fall at once if the board weren't paused.
    At("a1").GetChip()->HideChip();
    Wait(1);
    EXPECT_TRUE(Shows("c / _"));
    EXPECT_TRUE(FieldCamera::Instance()->IsFieldHided);
    Session()->ContinueSession();
    Wait(0.2f);
    EXPECT_TRUE(Shows("c / _")); // until the board is back
    Settle();
    EXPECT_TRUE(Shows("_ / c"));
}

TEST_F(MatchSession, TheBoardFitsItsPlaceOnEveryScreen) {
    Deal("? ? ? ? ? ? ? ? ? / ? ? ? ? ? ? ? ? ? / ? ? ? ? ? ? ? ? ? / ? ? ? ? ? ? ? ? ? / ? ? ? ? ? ? ? ? ? / ? ? ? ? "
         "? ? ? ? ?");
    const auto hud = Read<engine::Canvas>(R"(<Canvas><Object name="place" stretch="300,20,20,100"/></Canvas>)");
    const Ref<engine::RectTransform> place = engine::RectTransform::Of(hud->Object().Find("place").Get());
    FieldCamera::Instance()->boardPlace = place;
    for (const auto& [width, height] : {std::pair{1280, 720}, {1024, 768}, {2400, 900}, {720, 1560}}) {
        engine::Screen::Resize(width, height);
        Frame(4);
        // A slot's position is its centre, so half a cell is added to reach the outer corner of
        // the board.
        const Vector3 half(Constants::SLOT_DISTANCE / 2, Constants::SLOT_DISTANCE / 2);
        const Vector2 low = FieldCamera::WorldToScreenPoint(At("a1").Position() - half).XY() -
                            hud->WorldToScreen(place->WorldCorners()[0]);
        const Vector2 high = hud->WorldToScreen(place->WorldCorners()[2]) -
                             FieldCamera::WorldToScreenPoint(At("i6").Position() + half).XY();
        // The smaller gap shows the direction in which the board fills its place. It must be
        // positive, or the board would stick out, and small, or the board would be needlessly
        // little.
        EXPECT_GT(std::min(low.x, low.y), 0) << width;
        EXPECT_LT(std::min(low.x, low.y), 35) << width; // only the frame lies between
        // Equal gaps at both corners mean that the board is centred.
        EXPECT_NEAR((low - high).Length(), 0, 1) << width;
    }
}

TEST_F(MatchSession, AnEffectThatIsSentHomeEarlyDoesntGoAgain) {
    Deal("c");
    const Ref<EffectBase> first = Match3Engine::PoolManager::PokeEffect_Pool.Play({});
    Wait(0.3f);
    first->Despawn();
    // Sent home twice, it must lie in the pool once; otherwise the second Play below would hand
    // out the same effect again.
    first->Despawn();
    EXPECT_EQ(Match3Engine::PoolManager::PokeEffect_Pool.Play({}), first);
    EXPECT_NE(Match3Engine::PoolManager::PokeEffect_Pool.Play({}), first);
    // Now 0.5 seconds have passed since the first Play and 0.2 since the second. The effect lasts
    // no longer than 0.5, so a timer left from the first Play would have ended it by now.
    Wait(0.2f);
    EXPECT_TRUE(first->IsActive());
    Wait(0.3f);
    EXPECT_FALSE(first->IsActive());
}

TEST_F(MatchSession, TriesAtALevelAreKeptWhileThatIsSwitchedOn) {
    const Ref<LevelStat> kept = LevelStat::CreateInstance(true);
    LevelStat::LevelData level;
    engine::FromJson(
        R"({"level": 7, "progress": [{"moves": 12, "movesLimit": 20, "collectData": [{"id": 29, "need": 3, "collected": 2}]}]})",
        level);
    // The same try added twice counts as two; entries aren't merged.
    for (int i = 0; i < 2; ++i) kept->AddDataForLevel(level.level, level.progress.at(0));
    ASSERT_TRUE(kept->GetDataForLevel(7));
    EXPECT_EQ(kept->GetDataForLevel(7)->size(), 2u);
    EXPECT_EQ(engine::ToJson(kept->GetDataForLevel(7)->back()),
              R"({"moves":12,"movesLimit":20,"collectData":[{"id":29,"need":3,"collected":2}]})");
    kept->RemoveDataForLevel(7);
    EXPECT_FALSE(kept->GetDataForLevel(7));
    kept->AddDataForLevel(8, {});
    // Switching the object off hides even the level that was added just before.
    kept->Object().SetActive(false);
    EXPECT_FALSE(kept->GetDataForLevel(8));
}

TEST_F(MatchSession, AnEffectLeavesOutCellsThatTheBoardHasnt) {
    Deal("c l a");
    const auto effect = Read<Match3Engine::SlotsParticleEffect>(R"(<SlotsParticleEffect killAfterLifetime="false">
        <childs><part OffsetX="-1" Scenelets="left"/><part OffsetX="1" Scenelets="right"/><part OffsetY="1" Scenelets="above"/></childs>
        <Object name="left"/><Object name="right"/><Object name="above"/></SlotsParticleEffect>)");
    const auto seen = [&] {
        std::string parts;
        for (const SceneObject* part : effect->Object().Children())
            if (part->IsActive()) parts += part->Name() + " ";
        return parts;
    };
    // The board is one row and a1 its left end, so the parts to the left and above have no cell.
    effect->TurnOffChilds(&At("a1"));
    EXPECT_EQ(seen(), "right ");
    // Turns the parts on again; without it, left would still be off from the call for a1.
    effect->OnPoolExit();
    effect->TurnOffChilds(&At("b1"));
    EXPECT_EQ(seen(), "left right ");
    effect->TurnOffChilds({});
    EXPECT_EQ(seen(), "");
}

TEST_F(MatchSession, WhatFliesArrivesWhenItSaysItWill) {
    Deal("c");
    const Vector3 goal(-6, 3);
    for (const Ref<EffectBase>& flying : {Match3Engine::PoolManager::CopyChip(At("a1").GetChip()->ItemFor(0)),
                                          Match3Engine::PoolManager::FlyCoin_Pool.Spawn(nullptr, {}),
                                          Match3Engine::PoolManager::FlyEnergy_Pool.Spawn(nullptr, {})}) {
        bool arrived = false;
        // The callback refers to a local of this turn of the loop, so the turn has to outlast the
        // flight: the waits end 0.05 seconds after the promised time.
        const float seconds = flying->Get<FlyAnimation>()->FlyTo(goal, [&] { arrived = true; });
        Wait(seconds - 0.2f);
        EXPECT_FALSE(arrived);
        EXPECT_GT((flying->Object().Position() - goal).Length(), 0.1f);
        Wait(0.25f);
        EXPECT_TRUE(arrived);
        EXPECT_LT((flying->Object().Position() - goal).Length(), 0.001f);
    }
}
