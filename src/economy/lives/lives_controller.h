/*
 * Keeps one object for each kind of energy and forwards calls to it. Calls without a class go to
 * currentLives, which SetCurrentLives chooses; calls with one look the object up by its exact
 * class through Ask, Do or Find. Time passes only when the update calls are made, and they reach
 * all kinds, not just the current one. Initialize, or another choice of a kind, has to come before
 * most calls without a class, because they use currentLives unchecked.
 */
#pragma once
#include "core/game/game_unit.h"
#include "core/singletons/mono_singleton.h"
#include "economy/lives/lives.h"

// Owns the kinds of energy and lets time pass for them. Operations without a class mean the kind of the scene that is
// open; those with one do nothing, or answer -1, 0 or false, when the player has no energy of that kind.
class LivesController : public MonoSingleton<LivesController>, public IGameUnit {
public:
    // Creates the standard kind if it is lacking, so a second call keeps the object and only makes
    // it current again.
    void Initialize() { SetCurrentLives<StandardLives>(); }

    // ---- The current kind
    int GetLivesAmount() const { return currentLives->LivesAmount(); }
    int GetLivesLimit() const { return currentLives->MaxLivesLimit(); }
    bool IsHeartsLimitReached() const { return currentLives->IsLivesLimitReached(); }
    int GetHeartRecoveryTimeLeft() const { return currentLives->LivesRecoveryTimeLeft(); }
    // Unlike its neighbours this may be asked before a kind has been chosen, and then answers
    // false.
    bool IsInfiniteLives() const { return currentLives && currentLives->IsInfiniteLivesActive(); }
    void SetInfiniteLives(bool active) { currentLives->SetInfiniteLivesActive(active); }
    int GetInfinityLivesTimeLeft() const { return currentLives->InfiniteLivesTimeLeft(); }
    // False when there aren't so many, even while they are endless; then it takes none.
    bool TrySubstractLives(int value, bool refreshUI) { return Charge(currentLives, value, refreshUI); }
    // Sets how many lives the current kind has; the template of the same name chooses which kind
    // is current.
    void SetCurrentLives(int value) { currentLives->SetLivesAmount(value); }
    Ref<BaseDialog> GetMoreLivesPopup() const { return currentLives->GetMoreLivesPopup(); }
    void OpenMoreLivesPopup(PopupCallback onClose = {}) const { currentLives->OpenMoreLivesPopup(std::move(onClose)); }
    void OpenMoveLivesPopupInQueue(PopupCallback onClose = {}) const {
        currentLives->OpenMoreLivesPopupInQueue(std::move(onClose));
    }
    Ref<engine::Sprite> GetLoseLifeSprite() const { return currentLives->GetLoseLifeSprite(); }

    // ---- All kinds
    void UpdateHearts() { ForAll(&BaseLives::UpdateLives); }
    // Charge calls this as well, so a charge for one kind also brings the endless time of the
    // others up to date.
    void UpdateInfiniteLives() { ForAll(&BaseLives::UpdateInfiniteLives); }
    void UpdateLivesRecoveryData() { ForAll(&BaseLives::UpdateLivesRecoveryData); }
    void ResetAllInfinityLives() { ForAll(&BaseLives::ResetInfinityLives); }
    void LockLivesSaveAll();
    void UnlockLivesSaveAll(); // from now on changes are saved; saves at once

    // ---- One kind, by its class
    template <class T> Ref<T> GetLivesFromCollection() const { return Ref<T>(static_cast<T*>(Find(typeid(T)))); }
    // An object that is there already stays, with its pace, its endless flag and its permission to
    // save.
    template <class T> void AddLivesToCollection() {
        if (!Find(typeid(T))) allLives.push_back(MakeShared<T>());
    }
    template <class T> void RemoveLivesFromCollection() {
        // The object is looked up once, before anything is erased; when there is none, null
        // matches no entry. currentLives is left as it is, so whoever removes the current kind has
        // to choose another.
        std::erase_if(allLives, [gone = Find(typeid(T))](const auto& lives) { return lives.get() == gone; });
    }
    template <class T> void SetCurrentLives() {
        AddLivesToCollection<T>();
        currentLives = Find(typeid(T));
    }

    template <class T> int GetLivesAmount() const { return Ask<T>(&BaseLives::LivesAmount, -1); }
    template <class T> int GetLivesLimit() const { return Ask<T>(&BaseLives::MaxLivesLimit, -1); }
    template <class T> int GetHeartRecoveryTimeLeft() const { return Ask<T>(&BaseLives::LivesRecoveryTimeLeft, -1); }
    template <class T> int GetInfinityLivesTimeLeft() const { return Ask<T>(&BaseLives::InfiniteLivesTimeLeft, 0); }
    template <class T> bool IsHeartsLimitReached() const { return Ask<T>(&BaseLives::IsLivesLimitReached, false); }
    template <class T> bool IsInfiniteLivesActive() const { return Ask<T>(&BaseLives::IsInfiniteLivesActive, false); }
    template <class T> bool IsWaitingForNextLives(int64_t& scheduledFillingTime) const {
        // Set first, so that the caller reads 0 and not an old value when the kind is absent.
        scheduledFillingTime = 0;
        return Find(typeid(T)) && Find(typeid(T))->IsWaitingForNextLives(scheduledFillingTime);
    }
    template <class T> Ref<engine::Sprite> GetLoseLifeSprite() const {
        return Ask<T>(&BaseLives::GetLoseLifeSprite, Ref<engine::Sprite>());
    }
    // The window comes as a BaseDialog and is then converted to the class that the caller wants.
    template <class T, class TDialog> Ref<TDialog> GetMoreLivesPopup() const {
        return Ask<T>(&BaseLives::GetMoreLivesPopup, Ref<BaseDialog>()).template As<TDialog>();
    }

    // Follows the same rules as for the current kind: too few lives refuse the charge even while
    // they are endless, and an absent kind answers false.
    template <class T> bool TrySubstractLives(int value, bool refreshUI) {
        return Charge(Find(typeid(T)), value, refreshUI);
    }
    template <class T> void AddHearts(int value, bool refreshUI) { Do<T>(&BaseLives::AddLives, value, refreshUI); }
    template <class T> void AddHeartsOverlimit(int value, bool refreshUI) {
        Do<T>(&BaseLives::AddLivesOverlimit, value, refreshUI);
    }
    template <class T> void RefillHearts(bool refreshUI) { Do<T>(&BaseLives::RefillLives, refreshUI); }
    // Adds to endless time that is still running instead of replacing it.
    template <class T> void UseInfinityLives(int seconds) { Do<T>(&BaseLives::AddInfiniteLives, seconds); }
    template <class T> void SetInfiniteLivesActive(bool active) { Do<T>(&BaseLives::SetInfiniteLivesActive, active); }
    // Only StandardLives acts on this and on SetLivesRecoveryData; PinkLives inherits the empty
    // versions.
    template <class T> void SetLivesLimit(int limit) { Do<T>(&BaseLives::SetLivesLimit, limit); }
    template <class T> void SetLivesRecoveryData(const LivesData::RecoveryLimitData& data) {
        Do<T>(&BaseLives::SetLivesRecoveryData, data);
    }
    // Unlike the call for all kinds, this doesn't save at once; the next change does.
    template <class T> void UnlockLivesSaveAll() {
        if (BaseLives* lives = Find(typeid(T))) lives->SaveAllAvailable = true;
    }
    template <class T> void OpenMoveLivesPopup(PopupCallback onClose = {}) {
        // When the player lacks this kind, no window opens and onClose isn't called.
        Do<T>(&BaseLives::OpenMoreLivesPopup, onClose);
    }
    template <class T> void OpenMoveLivesPopupInQueue(PopupCallback onClose = {}) {
        Do<T>(&BaseLives::OpenMoreLivesPopupInQueue, onClose);
    }

    // ---- For developers
    void SetStandardLivesAmount(int value) { Do<StandardLives>(&BaseLives::SetLivesAmount, value); }
    void SetPinkLivesAmount(int value) { Do<PinkLives>(&BaseLives::SetLivesAmount, value); }

    void OnGameStart() override {}
    // The amounts lie in the saved progress, so only the objects go. A kind has to be chosen again
    // before the calls that use currentLives.
    void OnGameReset() override { allLives.clear(); }
    void OnGameEvent(const GameEventArgs& args) override {}

private:
    BaseLives* Find(const std::type_info& kind) const;
    void ForAll(void (BaseLives::*operation)());
    bool Charge(const Ref<BaseLives>& lives, int value, bool refreshUI);
    // R is deduced from both the question and the substitute, so the two types must match exactly;
    // that is why callers spell out an empty Ref. Virtual questions still reach the override of
    // the kind.
    template <class T, class R> R Ask(R (BaseLives::*question)() const, R absent) const {
        const BaseLives* lives = Find(typeid(T));
        return lives ? (lives->*question)() : absent;
    }
    // Arguments pass as const references, so a callback is copied into the operation and not
    // moved.
    template <class T, class F, class... A> void Do(F operation, const A&... arguments) {
        if (BaseLives* lives = Find(typeid(T))) (lives->*operation)(arguments...);
    }

    std::vector<Shared<BaseLives>> allLives; // one of each class
    // Points at an entry of allLives; empty until SetCurrentLives has run.
    Ref<BaseLives> currentLives;
};
