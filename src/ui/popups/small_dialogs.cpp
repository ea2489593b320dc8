/*
 * Holds small dialogs that mostly end by themselves: after a reading time, a countdown, a
 * condition checked in every frame, or an effect. Their OnOpen runs the base's first and then
 * reads the parameters by position, with a default for those left out. Whatever could still fire
 * later, such as a timer, a routine or a delayed call, is stopped or checked when a dialog closes
 * or opens again.
 */
#include "ui/popups/small_dialogs.h"

#include "core/timing/invoke_helper.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "ui/widgets/effects.h"

// ---- Hint

void HintDialog::Describe(ClassInfo<HintDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, mainTextElement);
}

void HintDialog::OpenPopup(PopupCallback callback, const std::string& mainText, float time) {
    Open(std::move(callback), {});
    mainTextElement->SetText(mainText);
    StopRoutines(); // an earlier hint may still wait to close
    // The longer time wins: with time 2 and a text that takes 3.5 seconds to read, the hint stays
    // for 3.5.
    StartRoutine(CloseAfter(std::max(time, Language::SecondsToRead(mainText))));
}

Routine HintDialog::CloseAfter(float time) {
    co_await Seconds(time);
    Close();
}

// ---- Waiting for a connection

void WaitForConnectionDialog::Describe(ClassInfo<WaitForConnectionDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, timerText, timer);
}

void WaitForConnectionDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // The end is kept as a point in time and not as a counter, so late ticks don't stretch the
    // wait.
    timeToClose = DateTimeUtils::GetCurrentTime() + param.Or(0, 0);
    if (!timer) timer = Object().GetOrAdd<UIUpdater>();
    timer->StartUpdater({this, &WaitForConnectionDialog::UpdateTimer}, 1);
}

void WaitForConnectionDialog::UpdateTimer() {
    const int left = int(timeToClose - DateTimeUtils::GetCurrentTime());
    // Zero is still displayed: opened with 10 at second 100, the text reaches 0 at 110 and the
    // first tick from 111 on closes.
    if (left < 0)
        Close();
    else
        timerText->SetText(DateTimeUtils::GetFormattedString(left));
}

void WaitForConnectionDialog::Close() {
    if (timer) timer->StopUpdater();
    BaseDialog::Close();
}

// ---- A place in the queue

void FakeDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // The condition is stored before the action runs, so OnFrame already has it afterwards.
    closeCondition = param.Or(1, std::function<bool()>());
    param.Or(0, Action<>())();
}

void FakeDialog::OnFrame() {
    if (IsOpened() && (!closeCondition || closeCondition())) Close();
}

void FakeDialog::Close() {
    closeCondition = nullptr;
    BaseDialog::Close();
}

// ---- Effect

void FullscreenEffectDialog::Describe(ClassInfo<FullscreenEffectDialog>& c) {
    c.Base<BaseDialog>();
    METHODS(c, CloseIfOpen);
}

void FullscreenEffectDialog::OnOpen(const Params& param) {
    if (const auto effect = GetInChildren<ParticleEffectFinishedCallback>(true))
        effect->OnStopped.Add(this, &FullscreenEffectDialog::CloseIfOpen);
    // A call left from an earlier opening would close this one too early.
    InvokeHelper::RemoveInvoke(closeCall);
    closeCall = InvokeHelper::Invoke({this, &FullscreenEffectDialog::CloseIfOpen}, 2);
}

void FullscreenEffectDialog::CloseIfOpen() {
    InvokeHelper::RemoveInvoke(closeCall);
    // The effect may stop after the timed call has already closed the window.
    if (IsOpened()) Close();
}

// ---- Information

void UIInformationData::Describe(ClassInfo<UIInformationData>& c) {
    c.Base<Asset>();
    FIELDS(c, titleID, textID);
}

void InformationDialog::Describe(ClassInfo<InformationDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, titleText, contentText);
}

void InformationDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const std::string id = param.Or(0, std::string());
    if (id.empty()) return;
    const auto* data = engine::FindAsset<UIInformationData>("base_ui/information/" + id);
    if (!data) return Log::Error("There is no information about " + id);
    titleText->SetText(Language::Get(data->titleID, "Common"));
    contentText->SetText(Language::Get(data->textID, "Common"));
}
