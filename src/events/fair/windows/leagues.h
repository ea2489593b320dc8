#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "events/fair/league_view_data.h"
#include "events/fair/tournament_event_item.h"
#include "social/friends/align_block.h"
#include "ui/windows/special_event_dialogs.h"

// One league: what one sees from there.
class UILeagueElement : public Component {
public:
    static void Describe(ClassInfo<UILeagueElement>& c);
    void SetLeagueView(const LeagueViewData& data, bool isCurrent);
    void ResetLeagueView() { Highlight(false); }
    void EnableLeagueView(bool isEnable) { Object().SetActive(isEnable); }

private:
    void Highlight(bool isCurrent);
    Ref<engine::Image> leagueSprite, ring;
    Ref<SceneObject> leagueBackSprite; // seen where the player is
    Ref<engine::Text> leagueText;
    Ref<engine::Sprite> usualRing, currentRing;
};

// All leagues in a column or on a ladder.
class UILeagueBlock : public UIScrollRectAlignBlock {
public:
    static void Describe(ClassInfo<UILeagueBlock>& c);
    void InitTab() override;
    void AlignToPosition(int index, bool immediate, float duration) override;
    virtual void SetLeagueUIElementView(const std::vector<LeagueViewData>& viewData, int leagueId, bool withHighlight);
    void ResetAllLeagueView();

protected:
    const std::vector<Ref<UILeagueElement>>& Elements();
    bool reverseFillData = false; // the highest first
    int maxLeagueIndex = 5;

private:
    std::vector<Ref<UILeagueElement>> leagueElements;
};

// Only the player's own.
class UILeagueBlockSimple : public UILeagueBlock {
public:
    void InitTab() override {}
    void AlignToPosition(int, bool, float) override {}
    void SetLeagueUIElementView(const std::vector<LeagueViewData>& viewData, int leagueId, bool withHighlight) override;
};

// After a tournament: one has risen, fallen or stayed. Opened with the part that is over.
class LeagueSwitchDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<LeagueSwitchDialog>& c);
    void OnOpen(const Params& param) override;
    void TrackSimpleWindowOpen() override;

private:
    void SwitchLeagueArrows();
    Ref<engine::Image> leagueArrowViewUp, leagueArrowViewDown;
    Ref<engine::Text> titleText, descriptionText;
    std::string descriptionSheet = "Tournaments", descriptionKeyUp, descriptionKeyDown, descriptionKeySame;
    std::string titleKeyUpOrSame, titleKeyDown;
    Ref<UILeagueBlock> leagueBlock;
    Ref<TournamentPart> tournamentPart;
};

// The rules of a tournament, and its leagues.
class LeagueInfoDialog : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<LeagueInfoDialog>& c);
    void OnOpen(const Params& param) override;
    void ShowHUD() override;
    void HideHUD() override;
    void TrackSimpleWindowOpen() override;

protected:
    virtual void SetLeagueView();
    Ref<UILeagueBlock> leagueViewBlock;
    Ref<TournamentEventItem> tournamentEventItem;
    Ref<TournamentPart> tournamentPart;

private:
    bool IsOverAnother() const;
    std::vector<std::string> openedWindowToTrack; // those that look after the HUD while they are open
};
