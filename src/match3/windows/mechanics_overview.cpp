/*
 * Picks the explanations that fit the current level and shows each as a row. FueAnimationHelper
 * reads the level's mechanics, then filters and orders the Match3FUEAnimElement components found
 * in one layout. Match3FUEAnimationDialog clones its row template for each result and lets Show
 * fill it. Where an element has animations, Show clones the element itself under the row's icon,
 * and that clone's OnStarted makes the clips and starts the loop that plays them.
 */
#include "match3/windows/mechanics_overview.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/animation/clip_player.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"
#include "events/fair/tournament_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/level_load_controller.h"
#include "match3/statistics/mechanics_collector.h"

void Match3FUEAnimElement::Describe(ClassInfo<Match3FUEAnimElement>& c) {
    c.Base<Component>();
    FIELDS(c, titleKey, overviewKey, iconName, goalId, imageName, mechanicNames, additionalAnims, canSpamAdditional,
           parentObj, scaleToSet, fixedPosition);
}

void Match3FUEAnimElement::OnStarted() {
    if (!HasAnimations()) return;
    std::vector<Ref<engine::ClipPlayer>> animations;
    // The copies start hidden, because PlayInTurn switches on one at a time.
    for (const Ref<engine::ClipPlayer>& original : additionalAnims) {
        SceneObject& copy = animations.emplace_back(Clone(*original, parentObj.Get()))->Object();
        copy.SetLocalScale(Vector3(1, 1, 1) * scaleToSet);
        copy.SetLocalPosition(fixedPosition);
        copy.SetActive(false);
    }
    StartRoutine(PlayInTurn(std::move(animations)));
}

Routine Match3FUEAnimElement::PlayInTurn(std::vector<Ref<engine::ClipPlayer>> animations) {
    // The turn counter wraps around: three clips play as 0, 1, 2, 0 and so on. The list must not
    // be empty, or the modulo would divide by zero; HasAnimations has ruled that out. The loop has
    // no other end than finding a reference that is gone.
    for (size_t turn = 0; const Ref<engine::ClipPlayer> now = animations[turn % animations.size()]; ++turn) {
        now->Object().SetActive(true);
        // The floor of 0.1 seconds keeps a clip of length zero from flickering by. The clip may be
        // destroyed during the wait, so it is tested again before it is hidden.
        co_await Seconds(std::max(0.1f, now->Length(now->start)));
        if (now) now->Object().SetActive(false);
    }
}

void FueAnimationHelper::Describe(ClassInfo<FueAnimationHelper>& c) {
    c.Base<Asset>();
    FIELDS(c, anims);
}

std::vector<Ref<Match3FUEAnimElement>> FueAnimationHelper::GetAnimsToSpawn() const {
    MechanicsCollector level;
    if (const auto& field = LevelLoadController::Instance()->currFieldData) level.CollectMechanics(*field);
    std::vector<Ref<Match3FUEAnimElement>> all = anims->Content().GetAllInChildren<Match3FUEAnimElement>(true);
    const auto isInLevel = [&](const std::string& name) { return std::ranges::count(level.GetMechanics(), name) > 0; };
    std::erase_if(all, [&](const Ref<Match3FUEAnimElement>& one) {
        // One match is enough: an element naming "a" and "b" stays in a level that has only "b".
        return !one->mechanicNames.empty() && std::ranges::none_of(one->mechanicNames, isInLevel);
    });
    // What is to be collected comes first.
    std::ranges::stable_partition(all, [&](const Ref<Match3FUEAnimElement>& one) {
        // The prefix alone isn't enough; that very name must be in the level too. The partition is
        // stable, so both groups keep the layout's order: of A, B, C, D with B and D as goals, it
        // makes B, D, A, C.
        return std::ranges::any_of(one->mechanicNames, [&](const std::string& name) {
            return (name.starts_with("goal_") || name.starts_with("star_")) && isInLevel(name);
        });
    });
    return all;
}

int FueAnimationHelper::GetLevelMechanicsCountToShow() const {
    const int count = int(GetAnimsToSpawn().size());
    // The bool turns into 1 or 0, so the count can be 1 while GetAnimsToSpawn has nothing to give.
    return count > 0 ? count : Game()->SpecialEvents()->IsSomeoneAvialable<TournamentEventItem>();
}

void UIOverviewElement::Describe(ClassInfo<UIOverviewElement>& c) {
    c.Base<Component>();
    FIELDS(c, titleText, overviewText);
}

void UIOverviewElement::SetTitle(const std::string& titleKey, const std::string& sheetTitle) {
    if (!titleKey.empty()) titleText->SetText(Language::Get(titleKey, sheetTitle));
}

void UIOverviewElement::SetOverview(const std::string& overviewKey, const std::string& sheetTitle) {
    if (!overviewKey.empty()) overviewText->SetText(Language::Get(overviewKey, sheetTitle));
}

void UIMatch3FUEAnimElement::Describe(ClassInfo<UIMatch3FUEAnimElement>& c) {
    c.Base<UIOverviewElement>();
    FIELDS(c, iconImg, image, textRect, line);
}

void UIMatch3FUEAnimElement::ChangeSide() {
    if (textRect) textRect->SetFirstSibling();
    // Mirrors x and keeps y: (-120, 10) becomes (120, 10). A second call would bring the icon back
    // but leave the text first.
    iconImg->Transform().SetAnchoredPosition(iconImg->Transform().AnchoredPosition() * Vector2{-1, 1});
}

void UIMatch3FUEAnimElement::SetImage(const Ref<engine::Sprite>& sprite, bool status) {
    if (!image) return;
    if (status) image->SetSprite(sprite);
    image->Object().SetActive(status);
}

void UIMatch3FUEAnimElement::ActivateLine(bool status) {
    if (line) line->SetActive(status);
}

void UIMatch3FUEAnimElement::Show(const Match3FUEAnimElement& mechanic) {
    SetTitle(mechanic.titleKey, "Match3");
    SetOverview(mechanic.overviewKey, "Match3");
    const bool isGoal = mechanic.goalId >= 0;
    // 0 is a valid goal; only negative ids fall back to the element's own icon.
    iconImg->SetSprite(isGoal ? Match3Engine::Content()->GetTaskIconById(mechanic.goalId).sprite : mechanic.iconName);
    if (mechanic.HasAnimations()) {
        Clone(mechanic, &iconImg->Object());
        // Only the image is disabled, not its object, since the animated clone just made lives
        // below that object.
        iconImg->SetEnabled(false);
    }
    Object().SetActive(true);
}

void Match3FUEAnimationDialog::Describe(ClassInfo<Match3FUEAnimationDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, helper, rowTemplate, rows);
}

// Rows of an earlier opening go first. They must be destroyed at once, as the loop waits for the
// child count to reach zero.
void Match3FUEAnimationDialog::OnOpen(const Params&) {
    while (rows->ChildCount()) rows->Child(0).DestroyNow();
    for (const Ref<Match3FUEAnimElement>& mechanic : helper->GetAnimsToSpawn())
        Clone(*rowTemplate, rows.Get())->Show(*mechanic);
    rows->GetInParents<engine::ScrollRect>()->SetVerticalPosition(1);
}
