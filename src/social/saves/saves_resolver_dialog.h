#pragma once
#include "engine/ui/text.h"
#include "network/server/saves_conflict_resolver.h"
#include "ui/windows/base_dialog.h"

// Shows the device's save and the server's side by side, for the player to keep one. Stays until a choice is confirmed.
class SavesResolverDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<SavesResolverDialog>& c);

    void SelectCurrentGame() { Select(ResolveResult::KeepLocalSaves); }
    void SelectServerSaves() { Select(ResolveResult::GetServerSaves); }

    std::string TitleText() const { return titleText->GetText(); }
    void SetTitleText(const std::string& text) { titleText->SetText(text); }

    void OnOpen(const Params& param) override;

private:
    struct Side {
        static void Describe(ClassInfo<Side>& c);
        void Show(const SavesMainData& newData, const std::string& lastPlayed);
        Ref<engine::Text> dayText, wishesText, starsText, coinsText, dateText;
        SavesMainData data;
    };
    void SetType(const BaseResolverBehaviour& behaviour, bool isSocial);
    void Select(ResolveResult result);
    void TrackSyncProgress(int progress, int day);

    Side local, server;
    Ref<engine::Text> titleText, descriptionText;
    std::string lastPlayedTextKey;
    Ref<SceneObject> defaultSkin, socialSkin;
    Shared<ConflictCase> conflict;
};

// Repeats what was chosen before it becomes final. Accepted or Denied.
class ResolveConfirmationDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<ResolveConfirmationDialog>& c);
    void OnOpen(const Params& param) override;

private:
    void SetData(const SavesMainData& data);
    std::string coinsTextKey, starsTextKey;
    Ref<engine::Text> dayText, starsText, coinsText;
};
