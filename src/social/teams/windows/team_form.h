#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "social/teams/team_records.h"
#include "ui/tabs/tab_group.h"
#include "ui/windows/base_dialog.h"

class UIPrice;
namespace engine {
class Button;
class InputField;
} // namespace engine

namespace Teams {

struct TeamItem;

// What a team says of itself, as whoever leads it writes it down: on a board of its own, or as a page of another
// window.
class TeamForm : public Component {
public:
    static constexpr int MIN_TEAM_NAME_SYMBOLS = 3, MAX_TEAM_NAME_SYMBOLS = 12; // as texts say
    static void Describe(ClassInfo<TeamForm>& c);
    void Clear();
    void Fill(const TeamItem& team);
    void Fill(const Network::CreateTeamData& team);
    Network::CreateTeamData Data() const;
    const char* WhyNot() const; // the key of what is wrong with it, or none
    Event<bool> OnChange;       // whether it will do

    void OnChooseBadgeButtonClick();
    void OnNextTypeButtonClick() { TurnType(); }
    void OnPrevTypeButtonClick() { TurnType(); }
    void OnNextNecessaryDayClick() { TurnDay(1); }
    void OnPrevNecessaryDayClick() { TurnDay(-1); }
    void OnStarted() override;

    int TeamType = 0, NecessaryDay = 0, SelectedBadge = 0;

private:
    void TurnType();
    void TurnDay(int by);
    void UpdateView();
    Ref<engine::InputField> teamNameInput, descriptionInput;
    Ref<engine::Text> teamNameText, teamTypeText, necessaryDayText;
    Ref<engine::Image> badgeIcon, badgeBack;
};

// A new team. Its price is paid once the server has agreed.
class TeamCreateDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TeamCreateDialog>& c);
    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void OnCreateTeamButtonClick();
    virtual void OnCreateLockedButton(); // says what is wrong

protected:
    virtual void SwitchCreateButtons(bool lock);
    Ref<TeamForm> form;
    Ref<SceneObject> createTooltipPlacement;

private:
    void OnFormChanged(bool isFine) { SwitchCreateButtons(!isFine); }
    void CreateTeamAfterConnectionCheck(bool isConnected);
    Ref<UIPrice> createTeamButton, createTeamInnactive;
    Ref<engine::Button> createButton;
};

class TeamEditDialog : public TeamCreateDialog {
public:
    static void Describe(ClassInfo<TeamEditDialog>& c);
    void OnCreateDialog() override {}
    void OnOpen(const Params& param) override;
    void OnSaveTeamButtonClick();
    void OnLeaveTeamButtonClick();

protected:
    void SwitchCreateButtons(bool lock) override;

private:
    Ref<SceneObject> saveButton, saveButtonInnactive;
};

// The same two as pages of the notice board.
class UICreateTeamTab : public Component, public ITab {
public:
    static void Describe(ClassInfo<UICreateTeamTab>& c);
    void OpenTab() override;
    void CloseTab() override { Object().SetActive(false); }
    void OnCreateTeamButtonClick();

protected:
    Ref<TeamForm> form;
};
class UIMyTeamEditTab : public UICreateTeamTab {
public:
    static void Describe(ClassInfo<UIMyTeamEditTab>& c);
    void OpenTab() override;
    virtual void OnSaveTeamButtonClick();
};

} // namespace Teams
