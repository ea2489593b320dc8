#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/windows/base_dialog.h"

namespace Teams {

// The badge's editor: a back's colour and form, and the sign on it.
class TeamBadgeBackSelectionDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TeamBadgeBackSelectionDialog>& c);
    // Opens it, and tells which badge was chosen, if one was.
    static void Choose(Action<int> then);

    void OnOpen(const Params& param) override;
    void OnNextColorButtonClick() { Turn(Color, 1, 4); }
    void OnPrevColorButtonClick() { Turn(Color, -1, 4); }
    void OnNextFigureButtonClick() { Turn(Figure, 1, 4); }
    void OnPrevFigureButtonClick() { Turn(Figure, -1, 4); }
    void OnNextIconButtonClick() { Turn(Icon, 1, IconCount()); }
    void OnPrevIconButtonClick() { Turn(Icon, -1, IconCount()); }
    int Back() const; // of this colour and form, or the first

    int Color = 0, Figure = 0, Icon = 0;

private:
    static int IconCount();
    void Turn(int& what, int by, int count);
    void UpdateView() const;
    Ref<engine::Image> badgeBack, badgeIcon;
    Ref<engine::Text> ColorText, FigureText, IconText;
};

class TeamBadgeSelectionDialog;

class UITeamBadgeItem : public Component {
public:
    static void Describe(ClassInfo<UITeamBadgeItem>& c);
    virtual void Init(const Ref<engine::Sprite>& badgeSprite, const Ref<TeamBadgeSelectionDialog>& parentDialog);
    void OnBadgeButtonClick();

private:
    Ref<engine::Image> badgeIcon, badgeBack;
    Ref<TeamBadgeSelectionDialog> parentDialog;
};

// All signs side by side. One tap chooses.
class TeamBadgeSelectionDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TeamBadgeSelectionDialog>& c);
    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void OnBadgeSelect(const Ref<UITeamBadgeItem>& item);
    int SelectedBadge = -1;

protected:
    virtual std::vector<Ref<engine::Sprite>> GetBadges() const;

private:
    Ref<SceneObject> uiBadgeRoot;
    Ref<UITeamBadgeItem> uiBadgeTemplate;
    std::vector<Ref<UITeamBadgeItem>> uiBadgeItems;
};

} // namespace Teams
