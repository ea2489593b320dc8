/*
 * Runs a list of reward processes and closes when all of them are completed. ForceSetData and
 * RewardOperation add to the list, and StartProcessFlyghts, called on opening and in each frame,
 * starts whatever hasn't been started. On removal the started processes are dropped, while the
 * others wait for the next opening.
 */
#include "economy/windows/fly_object_dialog.h"

#include "economy/flights/flight_elements.h"
#include "economy/views/product_view.h"

void FlyObjectDialog::Describe(ClassInfo<FlyObjectDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, flyTextMould, flyTextStarsTournamentMould);
}

Ref<UIFlyTextElement> FlyObjectDialog::GetDefaultFlyTextElement() const {
    return TemplateOf<UIFlyTextElement>(flyTextMould);
}
Ref<UIFlyTextElement> FlyObjectDialog::GetStarsTournamentFlyTextElement() const {
    return TemplateOf<UIFlyTextElement>(flyTextStarsTournamentMould);
}

void FlyObjectDialog::ForceSetData(PopupCallback onClose, Params param) {
    if (const auto process = param.SharedObject<BaseAnimatedRewardProcess>(0)) baseAnimRewards.push_back(process);
    // While it is open, whoever opened it is still to be told of its close.
    if (!IsOpened()) BaseDialog::ForceSetData(std::move(onClose), std::move(param));
}

Shared<BaseAnimatedRewardProcess> FlyObjectDialog::Find(const std::type_info& kind) const {
    // The comparison is with the object's exact class, so a process of a derived class doesn't
    // match.
    for (const Shared<BaseAnimatedRewardProcess>& each : baseAnimRewards)
        if (const auto& process = *each; typeid(process) == kind && !process.Completed()) return each;
    return {};
}

void FlyObjectDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    StartProcessFlyghts();
}

void FlyObjectDialog::StartProcessFlyghts() {
    if (!IsOpened()) return;
    // The index and the re-read size keep the loop valid if Start adds another process to the
    // list.
    for (size_t i = 0; i < baseAnimRewards.size(); ++i)
        if (const auto process = baseAnimRewards[i]; !process->IsStarted()) process->Start();
    // This also holds for an empty list, so a window without processes closes at once.
    if (std::ranges::all_of(baseAnimRewards, [](const auto& process) { return process->Completed(); })) Close();
}
