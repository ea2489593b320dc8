/*
 * Lets the windows of a streak event show the pack that the row has reached. The pack's index
 * picks an object to turn on, a clip to play or a place for an effect, so the lists in the window
 * data must follow the order of the packs. An index of -1 picks nothing; it stands for a row too
 * short for the first pack as well as for an event without a StreakEventPart.
 */
#include "events/tower/streak_windows.h"

#include "events/tower/streak_event.h"
#include "ui/windows/ui_main_controller.h"

// -1 before the first pack.
static int PackOf(const Ref<SpecialEventItem>& event) {
    const Ref<StreakEventPart> streak = event->GetPart<StreakEventPart>();
    return streak ? streak->GetPackIndex() : -1;
}
static void ShowOnlyPack(const std::vector<Ref<SceneObject>>& packs, int index) {
    // An index of -1 or one past the end turns them all off.
    for (int i = 0; i < int(packs.size()); ++i) packs[size_t(i)]->SetActive(i == index);
}

void UIStreakPopup::Describe(ClassInfo<UIStreakPopup>& c) {
    c.Base<UIEventWindow>();
    FIELDS(c, skeletonGraphic, animations, loopAnimation);
}

void UIStreakPopup::OnInit(const Ref<SpecialEventItem>& event) {
    UIEventWindow::OnInit(event);
    // Kept for PlayAnimation, which finds no pack and plays nothing if the event has no such part.
    streakEventPart = event->GetPart<StreakEventPart>();
}

void UIStreakPopup::PlayAnimation() {
    const int pack = streakEventPart ? streakEventPart->GetPackIndex() : -1;
    // A pack beyond the list has no clip and leaves the figure as it is.
    if (pack >= 0 && pack < int(animations.size())) PlayAnimation(animations[size_t(pack)], loopAnimation);
}

float UIStreakPopup::PlayAnimation(const std::string& name, bool loop) {
    // Without a skeleton, its data or the clip nothing plays, and the caller gets 1 in place of
    // the clip's length.
    if (!skeletonGraphic || !skeletonGraphic->data || !skeletonGraphic->data->Find(name)) return 1;
    skeletonGraphic->SetAnimation(name, loop);
    return skeletonGraphic->Duration(name);
}

void UIStreakCongratulationsPopup::OnOpen(const Params& param) {
    UIStreakPopup::OnOpen(param);
    HideHUD();
}

void UIStreakPointPopup::Describe(ClassInfo<UIStreakPointPopup>& c) {
    c.Base<UIStreakPopup>();
    FIELDS(c, packs);
}

void UIStreakPointPopup::OnInit(const Ref<SpecialEventItem>& event) {
    UIStreakPopup::OnInit(event);
    ShowOnlyPack(packs, PackOf(event));
}

void UIStreakMainPopUp::Describe(ClassInfo<UIStreakMainPopUp>& c) {
    c.Base<UISpecialEventPopup>();
    FIELDS(c, packsTr, particles);
}

void UIStreakMainPopUp::OnInit(const Ref<SpecialEventItem>& event) {
    UISpecialEventPopup::OnInit(event);
    ShowPack(PackOf(event));
}

// The old effect goes before a new one is made, so that two never overlap. An index without a
// place, such as -1, only clears; Close relies on that.
void UIStreakMainPopUp::ShowPack(int index) {
    if (particleEffect) particleEffect->Destroy();
    if (particles && index >= 0 && index < int(packsTr.size()))
        particleEffect = particles->Make(packsTr[size_t(index)].Get());
}

void UIStreakMainPopUp::Close() {
    UISpecialEventPopup::Close();
    ShowPack(-1);
}

void UIStreakProgressWindow::Describe(ClassInfo<UIStreakProgressWindow>& c) {
    c.Base<UISpecialEventWindow>();
    FIELDS(c, skins);
}

void UIStreakProgressWindow::OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams& parameters) {
    UISpecialEventWindow::OpenWindow(event, parameters);
    ShowOnlyPack(skins, PackOf(event));
}

void StreakMainDialog::Describe(ClassInfo<StreakMainDialog>& c) {
    c.Base<UIStreakMainPopUp>();
    FIELDS(c, lights, tiers, plans);
}

void StreakMainDialog::OnInit(const Ref<SpecialEventItem>& event) {
    UIStreakMainPopUp::OnInit(event);
    const int pack = PackOf(event);
    ShowOnlyPack(lights, pack);
    // Unlike the lights, of which one is on, the tiers add up. At pack 1 of three, tiers 0 and 1
    // are shown and only plan 2 is left. There must be at least as many plans as tiers, or at()
    // throws.
    for (int i = 0; i < int(tiers.size()); ++i) {
        tiers[size_t(i)]->SetActive(i <= pack);
        plans.at(size_t(i))->SetActive(i > pack);
    }
}

void StreakPartForTaskDialog::Describe(ClassInfo<StreakPartForTaskDialog>& c) {
    c.Base<OverLevelDialog>();
    FIELDS(c, skins);
}

void StreakPartForTaskDialog::OnOpen(const Params& param) {
    const auto* event = param.Object<SpecialEventItem>(0);
    const Ref<StreakEventPart> streak = event ? event->GetPart<StreakEventPart>() : nullptr;
    // Without a row the base is not called, and the dialog doesn't go on to open. The test is on
    // the count and not on the pack: if the first pack needs 2, a row of 1 still opens it, with
    // every skin off.
    if (streak && streak->ProgressLevels > 0) OverLevelDialog::OnOpen(param);
}

void StreakPartForTaskDialog::OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams* parameters) {
    OverLevelDialog::OpenWindow(event, parameters);
    ShowOnlyPack(skins, PackOf(event));
}
