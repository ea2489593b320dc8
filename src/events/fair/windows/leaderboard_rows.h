#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "events/fair/tournament_part.h"

struct ITextFormatter;

// A row of a table of tournaments. They are filled again and again, with whoever comes into view.
class UIBaseLeaderboardElement : public Component {
public:
    static void Describe(ClassInfo<UIBaseLeaderboardElement>& c) { c.Base<Component>(); }
    virtual void SetUIItemData(const M3TournamentLeaderboardDTO& itemDTO, const Ref<TournamentPart>& part) {}
    virtual void ClearUIItemData(int myScore) {} // only the player's points are known
    virtual void ForceSetName(const std::string& name) {}
};

// Somebody's place, face, name and points, what the place brings, and which league it leads to.
class UILeaderboardItem : public UIBaseLeaderboardElement {
public:
    static void Describe(ClassInfo<UILeaderboardItem>& c);
    void SetUIItemData(const M3TournamentLeaderboardDTO& itemDTO, const Ref<TournamentPart>& part) override;
    void ClearUIItemData(int myScore) override;
    void ForceSetName(const std::string& name) override { playerName->SetText(name); }
    void ForceSetScoresUI(int scoreToAdd) { ShowScore(CurrentScores + scoreToAdd); }
    virtual void SetMyPlace(int place); // as if it stood there
    void ShowScore(int score) { scoreText->SetText(GetFormattedScoreText(shownScore = score)); }
    int ShownScore() const { return shownScore; }
    Ref<SceneObject> ScorePlace() const { return &scoreText->Object(); }
    virtual void OnRewardButtonClick();
    int CurrentScores = 0;
    bool MyItem = false;

protected:
    virtual std::string GetFormattedScoreText(int score) const;
    virtual std::string GetMyName(const M3TournamentLeaderboardDTO& itemDTO) const;
    // Whose prize it shows: 0 stands for the tournament's own place, below that there is none.
    virtual int PlaceOfPrize() const;
    virtual void UpdateRewardView();
    virtual void LoadPlayerIcon(const M3TournamentLeaderboardDTO& itemDTO);
    void UpdateLeagueMove();

    Ref<ITextFormatter> scoreTextFormatter; // none: plain digits
    Ref<engine::Text> scoreText, playerName, itemPosition;
    Ref<engine::Image> iconImage; // the badge of the first places
    std::vector<Ref<engine::Sprite>> rankSprites;
    Ref<engine::Image> rewardImage, leaguesIcon, leagueMoveUp, leagueMoveDown;
    Ref<engine::Image> avatar, avatarEmpty; // a picture from elsewhere, or one of the game's faces
    Ref<TournamentPart> part;
    int rank = 0;

private:
    std::string shownId; // whose face it has
    int shownScore = 0;
};

// The player's own prize as a number.
class UIResultLeaderboardItem : public UILeaderboardItem {
public:
    static void Describe(ClassInfo<UIResultLeaderboardItem>& c);

protected:
    void UpdateRewardView() override;

private:
    Ref<engine::Text> rewardText;
};

// A team, by its badge.
class UITeamTournamentLeaderboardItem : public UILeaderboardItem {
public:
    static void Describe(ClassInfo<UITeamTournamentLeaderboardItem>& c);

protected:
    std::string GetMyName(const M3TournamentLeaderboardDTO& itemDTO) const override { return itemDTO.name; }
    int PlaceOfPrize() const override { return rank > 0 ? rank : -1; }
    void LoadPlayerIcon(const M3TournamentLeaderboardDTO& itemDTO) override;

private:
    Ref<engine::Image> iconBack;
    Ref<SceneObject> teamEditButton; // for who leads it
};

// On a dice board: the first places are dressed, and so is the player.
class UILeaderboardDiceTournamentItem : public UILeaderboardItem {
public:
    static void Describe(ClassInfo<UILeaderboardDiceTournamentItem>& c);
    void SetUIItemData(const M3TournamentLeaderboardDTO& itemDTO, const Ref<TournamentPart>& part) override;

private:
    std::vector<Ref<SceneObject>> skinsElementGO; // first, second, third, to ten, others, the player
    int defaultSkinIndex = 4;
};

// One of the winners, before everybody's eyes. Whoever takes another one's place pops up.
class UITournamentShortRatingElement : public Component {
public:
    static void Describe(ClassInfo<UITournamentShortRatingElement>& c);
    void Show(const M3TournamentLeaderboardDTO& itemDTO);

private:
    Ref<engine::Text> playerName;
    Ref<engine::Image> icon, sign; // a face; or a badge and what is on it
    std::string shownId;
};

// What a table calls its players, and how they look.
namespace LeaderboardFaces {
std::string NameOf(const M3TournamentLeaderboardDTO& itemDTO);
// At once one of the game's faces; later the picture from the social network, unless `isWanted` says no by then.
void Show(const M3TournamentLeaderboardDTO& itemDTO, const Ref<engine::Image>& face,
          std::function<bool()> isWanted = {});
} // namespace LeaderboardFaces
