/*
 * Gives the tags that count an event's progress their places on a dialog and plays what a level
 * brought. The manager picks and sorts the dialogs in OnOpen, pairs them with root points and
 * sends each its target through Place; a tag then slides between that target and its resting
 * place. Gains shows the tags' gains overlapping, Presents their rewards one after another, and
 * both work on the dialogs the last OnOpen chose.
 */
#include "events/special_events/windows/progress_count_dialogs.h"

#include "engine/animation/clip_player.h"
#include "engine/text/amount.h"
#include "engine/ui/rect_transform.h"
#include "ui/windows/ui_main_controller.h"

using engine::Ease;
using engine::RectTransform;
using engine::Tween;

// ---- Where they are

void Describe(EnumNames<UIEventProgressCountManager::ShowType>& names) {
    using Type = UIEventProgressCountManager::ShowType;
    names.Add("Preview", Type::Preview).Add("Progress", Type::Progress);
}

void UIEventProgressCountManager::Describe(ClassInfo<UIEventProgressCountManager>& c) {
    c.Base<Component>();
    FIELDS(c, rootPointsForTwo, rootPointsForThree, rootPointsForFour, scaleValue, defaultScaleValue, type, caption);
}

void UIEventProgressCountManager::OnOpen(const std::vector<Ref<BaseDialog>>& dialogs) {
    countDialogs.clear();
    for (const Ref<BaseDialog>& dialog : dialogs)
        if (const auto one = dialog.As<IProgressCountDialog>();
            one && (type == ShowType::Progress ? one->CanShowProgress() : one->CanShowPreview()))
            countDialogs.push_back(one);
    // Lower Priority comes first, and equals keep the order in which the dialogs were handed over.
    std::ranges::stable_sort(countDialogs, {}, [](const auto& dialog) { return dialog->Priority(); });
    if (caption) caption->SetActive(!countDialogs.empty());

    const size_t count = countDialogs.size();
    points = count < 3 ? rootPointsForTwo : count == 3 ? rootPointsForThree : rootPointsForFour;
    // Points and dialogs are paired by index, so the shorter list decides. One dialog uses one of
    // two points; with six dialogs and four points the last two get no place but stay in
    // countDialogs.
    points.resize(std::min(points.size(), count));
    places.clear();
    for (size_t i = 0; i < points.size(); ++i)
        if (points[i]) countDialogs[i]->SetScale(count < 4 ? defaultScaleValue : scaleValue);
    Place();
}

void UIEventProgressCountManager::Place() {
    // NaN is unequal to everything, itself included, so a new entry is sent to its dialog the
    // first time. After that only a root that has moved causes a call.
    places.resize(points.size(), Vector3(NAN, NAN, NAN));
    for (size_t i = 0; i < points.size(); ++i) {
        if (!points[i] || !countDialogs[i]) continue;
        const Vector3 place = points[i]->Position();
        if (std::exchange(places[i], place) != place) countDialogs[i]->SetTargetPos(place);
    }
}

// A list of its own, so that Gains and Presents can walk it over many frames even if OnOpen
// refills countDialogs meanwhile. Its entries may still become null.
std::vector<Ref<ProgressCountDialog>> UIEventProgressCountManager::Tags() const {
    std::vector<Ref<ProgressCountDialog>> tags;
    for (const Ref<IProgressCountDialog>& dialog : countDialogs)
        if (const auto tag = dialog.As<ProgressCountDialog>()) tags.push_back(tag);
    return tags;
}

// An event may end, and its tag with it, at any time.
Routine UIEventProgressCountManager::Gains(Action<> onComplete) {
    // Shared with the callbacks, which may outlive this routine. It is counted up before the tag
    // is told, because a tag without a gain calls back at once; if no other is playing, the count
    // is 0 again and the pause is skipped.
    const auto playing = MakeShared<int>(0);
    for (const Ref<ProgressCountDialog>& tag : Tags()) {
        if (!tag) continue;
        ++*playing;
        tag->StartAnimateView([playing] { --*playing; });
        if (*playing > 0) co_await Seconds(0.15f);
    }
    while (*playing > 0) co_await NextFrame();
    onComplete();
}

Routine UIEventProgressCountManager::Presents(Action<> onComplete) {
    // Raised before ProcessReward, so an immediate callback isn't lost. The wait also ends when
    // the tag is gone, or an ended event would hold up the rest.
    const auto isOpen = MakeShared<bool>(false);
    for (const Ref<ProgressCountDialog>& tag : Tags()) {
        if (!tag) continue;
        *isOpen = true;
        tag->ProcessReward([isOpen] { *isOpen = false; });
        while (*isOpen && tag) co_await NextFrame();
    }
    onComplete();
}

void UIEventProgressCountManager::Hurry() {
    for (const Ref<ProgressCountDialog>& tag : Tags()) tag->Hurry();
}

// ---- The tag

void ProgressCountDialog::Describe(ClassInfo<ProgressCountDialog>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, rootTr, defaultObjTr, string, plus, count, plusText, showMoveTime, closeTime, priority);
}

ProgressCountDialog::ShowType ProgressCountDialog::Type() const {
    const auto manager = ParentDialog ? ParentDialog->GetInChildren<UIEventProgressCountManager>(true) : nullptr;
    return manager ? manager->Type() : ShowType::Preview;
}

void ProgressCountDialog::Open() {
    if (m_SpecialEvent && HasToShow(Type())) SpecialEventDialog::Open();
}

void ProgressCountDialog::UpdateElements() {
    const bool hangs = Type() == ShowType::Progress;
    isHurried = false;
    show.Kill();
    count->SetText(Count(hangs));
    ShowToGain();
    plus->SetLocalScale({1, 1, 1});
    string->SetActive(hangs);

    // A hanging tag is tied to the upper edge and rests above it, the other kind to the lower edge
    // and rests below. With a height of 200 that is 200 or -200.
    const float edge = hangs ? 1 : 0;
    RectTransform::Of(rootTr.Get())->SetPivot({0.5f, edge});
    RectTransform* const rest = RectTransform::Of(defaultObjTr.Get());
    rest->SetAnchors({0.5f, edge}, {0.5f, edge});
    rest->SetAnchoredPosition({0, (hangs ? 1 : -1) * rest->Height()});
    isPlaced = false;
    moving.Kill();
    way = 1;
    // Read after the resting place was moved. Until a target comes, both ends of the way are the
    // same point and the tag stays there.
    targetPos = defaultObjTr->Position();
    Place();
}

void ProgressCountDialog::ShowToGain() {
    const int gain = Type() == ShowType::Preview ? ToGain() : 0;
    plus->SetActive(gain > 0);
    plusText->SetText("+" + engine::AmountText(gain));
}

void ProgressCountDialog::SetTargetPos(Vector3 position) {
    targetPos = position;
    // Only the first target after UpdateElements starts the slide. Later ones just shift its end,
    // and a slide under way carries on towards the new place.
    if (!std::exchange(isPlaced, true)) MoveTo(0, showMoveTime, Ease::OutBack);
    Place();
}

void ProgressCountDialog::Close() {
    if (!IsOpened()) return;
    SpecialEventDialog::Close();
    MoveTo(1, closeTime, Ease::InQuad);
}

void ProgressCountDialog::MoveTo(float newWay, float seconds, Ease ease) {
    // Two slides would write way against each other. The new one starts from the present value, so
    // closing halfway in doesn't make the tag jump.
    moving.Kill();
    moving = Tween::Make<float>(
        this, [this] { return way; },
        [this](float value) {
            way = value;
            Place();
        },
        newWay, seconds);
    moving.Ease(ease);
}

void ProgressCountDialog::Place() {
    // Only the height slides: way 0 is the target, 1 the resting place. From 100 to 500 a way of
    // 0.25 gives 200. OutBack overshoots below 0, and -0.1 gives 60.
    rootTr->SetPosition({targetPos.x, std::lerp(targetPos.y, defaultObjTr->Position().y, way), targetPos.z});
}

// ---- What it shows after a level

void ProgressCountDialog::StartAnimateView(Action<> onComplete) {
    const int gained = Gained();
    plus->SetActive(gained > 0);
    plusText->SetText("+" + engine::AmountText(gained));
    // Calls back before returning, with the final count already shown. Gains relies on this.
    if (gained < 1 || isHurried) {
        count->SetText(Count(false));
        return onComplete();
    }
    if (const auto clips = rootTr->GetInChildren<engine::ClipPlayer>()) clips->Play("plus_jumps");
    show = Tween::Sequence();
    // The count changes after 0.45 seconds and the show lasts 0.8 in all, so tags started 0.15
    // apart overlap.
    show.Wait(0.45f).Call({this, [this] { count->SetText(Count(false)); }}).Wait(0.35f);
    show.Target(this).Finally(std::move(onComplete));
}

void ProgressCountDialog::Hurry() {
    // Also makes tags that Gains hasn't reached yet skip their show, until UpdateElements clears
    // it. The calls still pending in a running show are made, so its count is brought up to date.
    isHurried = true;
    show.CompleteWithCalls();
}

void ProgressCountDialog::OnIconButtonClick() {
    // An empty id means that there is no window to open, and the click does nothing.
    if (const std::string id = EventWindow(); !id.empty()) Windows()->GetWindow(id)->Open({}, WindowParams());
}
