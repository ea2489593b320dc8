/*
 * Draws a line event as a growing sunflower with presents along its stalk and a cat climbing it.
 * Initialize lays out the level shown last and, if the player has come further since, starts Grow
 * to animate the rest. ShowLevel does the drawing for both, taking fractions of a level, so
 * presents pop open as the stalk passes them. At the end of the line LookIn replaces the flower,
 * and the cat jumps to her last place.
 */
#include "events/sunflower/line_progress_view.h"

#include "core/audio/audio_manager.h"
#include "engine/animation/particles.h"
#include "engine/animation/tween.h"
#include "events/sunflower/line_event.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- A present

void RevuzuZavidavivUIPart::Describe(ClassInfo<RevuzuZavidavivUIPart>& c) {
    c.Base<Component>();
    FIELDS(c, giftRoot, counterBlock, checkmark, catPoint, progressText);
    METHODS(c, ProductInfoClick);
}

void RevuzuZavidavivUIPart::SetupItem(bool completed, const Ref<Products::ProductsPackWithLevel>& itsReward) {
    reward = itsReward;
    progressText->SetText(std::to_string(StageValue()));
    // Open shrinks the gift to nothing. When the item is set up again, that tween has to stop and
    // the scale return to 1, or the gift would stay invisible.
    engine::Tween::Kill(giftRoot.Get());
    giftRoot->SetLocalScale({1, 1, 1});
    giftRoot->SetActive(!completed);
    counterBlock->SetActive(!completed);
    checkmark->SetActive(completed);
}

void RevuzuZavidavivUIPart::Open() {
    counterBlock->SetActive(false);
    checkmark->SetActive(true);
    engine::Tween::PunchScale(checkmark, {0.4f, 0.4f}, 0.5f, 4);
    engine::Tween::Scale(giftRoot, 0.f, 0.3f).Ease(engine::Ease::InBack);
    engine::ShowEffect("sparkle", &Object(), giftRoot->Position());
    AudioManager::Instance()->PlayUISound("amazing_pop", 0.5f);
}

void RevuzuZavidavivUIPart::ProductInfoClick() {
    const Ref<engine::RectTransform> place = engine::RectTransform::Of(giftRoot.Get());
    Windows()->GetWindow(UIConstants::DIALOG_DETAIL_REWARD)->Open({}, {reward->GetBaseProducts(), place});
}

// ---- The sunflower

void RevuzuZavidavivProgressView::Describe(ClassInfo<RevuzuZavidavivProgressView>& c) {
    c.Base<Component>();
    FIELDS(c, uiParts, defaultCatPosition, lastCatPosition, catController, stalk, flower, leaf, leafSprites, faces,
           looksIn, scroll, ground, step);
}

void RevuzuZavidavivProgressView::Initialize(const Ref<LineEventItem>& event) {
    const int level = event->ClampedCurrentLevel();
    const int before = std::exchange(shownLevel, level);
    // Growth starts from the level shown last, say from 3 to 5. On the first showing (-1), or if
    // the level has fallen, it starts at the current level and nothing is animated.
    const int from = before >= 0 && before < level ? before : level;
    for (size_t i = 0; i < uiParts.size(); ++i) {
        // Items beyond the number of presents are hidden, and the code below passes over inactive
        // ones.
        const bool isThere = i < event->reward.size();
        uiParts[i]->Object().SetActive(isThere);
        if (!isThere) continue;
        const Shared<Products::ProductsPackWithLevel>& present = event->reward[i];
        // Measured against the starting level, not the current one: presents gained since then
        // must still be closed so that they can open during the growth.
        uiParts[i]->SetupItem(from >= present->level, present);
        engine::RectTransform& place = *engine::RectTransform::Of(&uiParts[i]->Object());
        place.SetAnchoredPosition({place.AnchoredPosition().x, HeightOf(float(present->level))});
    }
    // An earlier growth must stop before the view is laid out, or it would go on moving the stalk
    // and the cat.
    growing.Stop();
    ShowLevel(float(from));
    PlaceCat(from);
    // If there is still growing to do, the final look waits for the end of Grow.
    LookIn(from == level && event->IsMaxLevel());
    if (from < level) growing = StartRoutine(Grow(from, level, event->IsMaxLevel()));
}

void RevuzuZavidavivProgressView::ShowLevel(float level) {
    const float top = HeightOf(level);
    stalk->SetHeight(top + step - stalk->AnchoredPosition().y);
    engine::RectTransform& head = *engine::RectTransform::Of(&flower->Object());
    head.SetAnchoredPosition({head.AnchoredPosition().x, top + step / 2});
    // The last face that fits wins, so they have to be listed with rising levels.
    for (const Face& face : faces)
        if (level >= float(face.from)) flower->SetSprite(face.sprite);
    ShowLeaves(int(level));
    // This runs in each frame of the growth; IsOpen keeps a present from opening twice.
    for (const Ref<RevuzuZavidavivUIPart>& part : uiParts)
        if (part->Object().IsActiveSelf() && level >= float(part->StageValue()) && !part->IsOpen()) part->Open();
    ScrollTo(top);
}

void RevuzuZavidavivProgressView::ScrollTo(float height) {
    const float seen = scroll->Transform().Height(), whole = scroll->Content()->Height();
    // Puts the height 45% up the visible part. With 1000 seen of 3000, a height of 1450 gives
    // (1450 - 450) / 2000 = 0.5. The lower limit of 1 avoids dividing by zero when everything
    // fits, and the clamp keeps to the ends.
    scroll->SetVerticalPosition(std::clamp((height - seen * 0.45f) / std::max(whole - seen, 1.f), 0.f, 1.f));
}

void RevuzuZavidavivProgressView::LookIn(bool yes) {
    looksIn->SetActive(yes);
    flower->Object().SetActive(!yes);
    // The stalk, leaves and cat need no undoing here, as Initialize has just set them for the
    // level.
    if (!yes) return;
    const float bend = engine::RectTransform::Of(looksIn.Get())->AnchoredPosition().y;
    stalk->SetHeight(bend - stalk->AnchoredPosition().y);
    // The stalk now ends at the bend instead of at a level, so the number of leaves comes from its
    // height in steps.
    ShowLeaves(int((bend - ground) / step));
    ScrollTo(bend - step);
    catController->Object().SetPosition(lastCatPosition->Position());
}

// One a level, to the right and to the left in turn.
void RevuzuZavidavivProgressView::ShowLeaves(int count) {
    // Leaves are made once and kept; those beyond the count are only hidden below.
    while (int(leaves.size()) < count) {
        const Ref<engine::Image> one = Clone(*leaf, leaf->Object().Parent());
        const int number = int(leaves.size()) + 1;
        // Odd numbers go right and even ones left, where the negative scale also mirrors the
        // picture.
        const float side = number % 2 == 0 ? -1.f : 1.f;
        const float middle = engine::RectTransform::Of(&leaf->Object())->AnchoredPosition().x;
        engine::RectTransform::Of(&one->Object())
            ->SetAnchoredPosition({middle + 6 * side, HeightOf(float(number)) - step * 0.63f});
        one->Object().SetLocalScale({side, 1, 1});
        one->Object().SetSiblingIndex(leaf->Object().SiblingIndex());
        leaves.push_back(one);
    }
    for (int i = 0; i < int(leaves.size()); ++i) {
        leaves[size_t(i)]->Object().SetActive(i < count);
        // The youngest leaf gets the first sprite, and older ones move on until the last. With 5
        // leaves and 3 sprites, the fifth gets 0, the fourth 1 and the other three 2. The list
        // mustn't be empty, as clamp needs an upper bound of at least 0.
        const int age = std::clamp(count - 1 - i, 0, int(leafSprites.size()) - 1);
        leaves[size_t(i)]->SetSprite(leafSprites[size_t(age)]);
    }
}

void RevuzuZavidavivProgressView::PlaceCat(int level) {
    Ref<SceneObject> place = defaultCatPosition;
    // The last present reached decides, so the items have to be in rising order. Before the first
    // one, the cat sits at her default place.
    for (const Ref<RevuzuZavidavivUIPart>& part : uiParts)
        if (part->Object().IsActiveSelf() && level >= part->StageValue()) place = part->CatPoint();
    catController->Object().SetPosition(place->Position());
}

Routine RevuzuZavidavivProgressView::Grow(int from, int to, bool isAtTheEnd) {
    co_await Seconds(0.5f);
    // 0.6 seconds a level, up to 2.4 in all: two levels take 1.2, and five take 2.4 rather than 3.
    const double seconds = std::min(0.6 * (to - from), 2.4);
    AudioManager::Instance()->PlayUISound("appear_plants", 0.8f);
    for (double time = 0; time < seconds; time += Clock::Delta()) {
        const float part = float(time / seconds);
        // Eases in and out: a quarter of the time covers about 0.16 of the way, and half the time
        // covers half.
        ShowLevel(float(from) + float(to - from) * part * part * (3 - 2 * part));
        co_await NextFrame();
    }
    // The loop ends without landing exactly on the target, so the final state is set here.
    ShowLevel(float(to));
    if (const auto clips = Get<engine::ClipPlayer>()) clips->Play("grow");
    const Vector3 before = catController->Object().Position();
    // PlaceCat serves to find the target. The cat is put back before the next frame, so she is
    // seen jumping there, not appearing there.
    PlaceCat(to);
    const Vector3 after = catController->Object().Position();
    catController->Object().SetPosition(before);
    // If the new level has no other place for her, she stays without a jump.
    if ((after - before).XY() != Vector2()) co_await Jump(after, "cat_jumps", 0.36f);
    if (!isAtTheEnd) co_return;

    co_await Seconds(0.6f);
    const float top = scroll->NormalizedPosition().y;
    // LookIn moves the scroll and the cat at once. Its scroll position is noted as the target,
    // then both are put back so that the way there can be animated.
    LookIn(true);
    const float window = scroll->NormalizedPosition().y;
    scroll->SetVerticalPosition(top);
    PlaceCat(to);
    for (double time = 0; time < 1; time += Clock::Delta()) {
        const float part = float(time);
        scroll->SetVerticalPosition(std::lerp(top, window, part * part * (3 - 2 * part)));
        co_await NextFrame();
    }
    scroll->SetVerticalPosition(window);
    co_await Jump(lastCatPosition->Position(), "cat_jumps_final", 0.58f);
}

// She ducks first.
Routine RevuzuZavidavivProgressView::Jump(Vector3 to, const char* clip, float seconds) {
    const Vector3 from = catController->Object().Position();
    catController->Play(clip);
    co_await Seconds(0.14f);
    for (float time = 0; time < seconds; time += Clock::Delta()) {
        catController->Object().SetPosition(from + (to - from) * (time / seconds));
        co_await NextFrame();
    }
    // Lands her exactly, as the last frame of the loop stops short of the target.
    catController->Object().SetPosition(to);
}
