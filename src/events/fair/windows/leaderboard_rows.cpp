/*
 * Fills the rows of tournament tables from one leaderboard entry at a time, and fills them again
 * for the next one. SetUIItemData takes over part, score and name, asks for a face if the entry is
 * another one's or the player's own, and ends in SetMyPlace, which works out badge, prize and
 * league arrows from rank and part. So SetMyPlace can also be called alone, to show a row at a
 * different place. shownId holds whose face was asked for, so that a late picture isn't wanted any
 * more once the row shows somebody else. The derived rows replace single steps, such as prize or
 * face.
 */
#include "events/fair/windows/leaderboard_rows.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "economy/windows/detail_reward_dialog.h"
#include "engine/animation/tween.h"
#include "engine/text/amount.h"
#include "events/fair/league_view_data.h"
#include "events/fair/tournament_server.h"
#include "persistence/player/input_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/player_picture.h"
#include "social/teams/teams_controller.h"
#include "ui/text/text_formatters.h"
#include "ui/windows/ui_main_controller.h"

// ---- Names and faces

// Who only nodded at the name that was made up, with its number, is "You" to himself.
static std::string NameHeTold() {
    const std::string name = Game()->GetUserInput("name"), madeUp = Language::Get("PlayerNameDefault", "Common");
    // After the made-up name only spaces and digits may follow. If it were "Player", then "Player"
    // and "Player 12" would count as made up, but "Player One" would not.
    const bool isMadeUp = name.starts_with(madeUp) && name.find_first_not_of(" 0123456789", madeUp.size()) == name.npos;
    return Save()->SavesData()->ib->isUserInputName && !isMadeUp ? name : std::string();
}

// An empty name means that none was told. A word from the language table stands in for it: the
// pronoun for the player, the default name for anybody else.
std::string LeaderboardFaces::NameOf(const M3TournamentLeaderboardDTO& itemDTO) {
    const std::string name = itemDTO.mine ? NameHeTold() : itemDTO.name;
    if (!name.empty()) return name;
    return Language::Get(itemDTO.mine ? "PlayerNamePronoun" : "PlayerNameDefault", "Common");
}

// The player's own face is taken from the saved progress, not from the entry's aid.
void LeaderboardFaces::Show(const M3TournamentLeaderboardDTO& itemDTO, const Ref<engine::Image>& face,
                            std::function<bool()> isWanted) {
    PlayerPicture::Show(face, itemDTO.mine ? Save()->Progress()->avatarId : itemDTO.aid, itemDTO.fb,
                        std::move(isWanted));
}

// ---- The usual row

void UILeaderboardItem::Describe(ClassInfo<UILeaderboardItem>& c) {
    c.Base<UIBaseLeaderboardElement>();
    FIELDS(c, scoreTextFormatter, scoreText, playerName, itemPosition, iconImage, rankSprites, rewardImage, leaguesIcon,
           leagueMoveUp, leagueMoveDown, avatar, avatarEmpty);
    METHODS(c, OnRewardButtonClick);
}

void UILeaderboardItem::SetUIItemData(const M3TournamentLeaderboardDTO& itemDTO, const Ref<TournamentPart>& itsPart) {
    // The part and CurrentScores have to be set before SetMyPlace at the end, which reads both to
    // find the prize.
    part = itsPart;
    CurrentScores = itemDTO.score;
    MyItem = itemDTO.mine;
    ShowScore(itemDTO.score);
    playerName->SetText(GetMyName(itemDTO));
    // The exchange runs for every entry, so shownId is already the new one when the picture's
    // check compares with it. The same id again keeps its face, except in the player's own row,
    // whose face comes from the save and can change under the same id.
    if (itemDTO.id != std::exchange(shownId, itemDTO.id) || MyItem) LoadPlayerIcon(itemDTO);
    SetMyPlace(itemDTO.rank);
}

// Goes the usual way with an entry that has only the score and the mark of being the player's. As
// there is no part, neither a reward nor a league arrow is shown.
void UILeaderboardItem::ClearUIItemData(int myScore) {
    M3TournamentLeaderboardDTO me;
    me.mine = true;
    me.score = myScore;
    SetUIItemData(me, {});
}

// Changes only what depends on the place; name, score and face stay. The rank is stored first
// because the two updates at the end read it.
void UILeaderboardItem::SetMyPlace(int place) {
    rank = place;
    // Badge and number exclude each other. With three sprites, place 3 shows rankSprites[2], place
    // 4 shows its number, and place 0 shows neither. A row without iconImage shows the number from
    // place 1 on.
    const bool hasBadge = iconImage && place > 0 && size_t(place) <= rankSprites.size();
    if (iconImage) iconImage->Object().SetActive(hasBadge);
    if (hasBadge) iconImage->SetSprite(rankSprites[size_t(place) - 1]);
    itemPosition->Object().SetActive(place > 0 && !hasBadge);
    itemPosition->SetText(engine::AmountText(place));
    UpdateRewardView();
    UpdateLeagueMove();
}

std::string UILeaderboardItem::GetFormattedScoreText(int score) const {
    return scoreTextFormatter ? scoreTextFormatter->Format({score}) : engine::AmountText(score);
}

std::string UILeaderboardItem::GetMyName(const M3TournamentLeaderboardDTO& itemDTO) const {
    std::string name = LeaderboardFaces::NameOf(itemDTO);
    // The player's own name is kept even if the text lacks characters for it. Anybody else then
    // gets the default name with a number from 1000 to 9998, derived from the id.
    if (itemDTO.mine || playerName->HasCharacters(name)) return name;
    // Nothing that could be read. The same one always has the same number.
    return Language::Get("PlayerNameDefault", "Common") + " " +
           std::to_string(1000 + std::hash<std::string>()(itemDTO.id) % 8999);
}

// What a team has won its members share, wherever they stand among themselves, if they have helped.
int UILeaderboardItem::PlaceOfPrize() const {
    // After a team tournament the points decide: with any at all it is 0, the tournament's own
    // place, and with none it is -1. Otherwise a missing rank has to become -1 as well, since a
    // plain 0 would ask for that own place.
    if (part && part->IsTeamTournament() && part->Status == M3TournamentStatus::End) return CurrentScores > 0 ? 0 : -1;
    return rank > 0 ? rank : -1;
}

void UILeaderboardItem::UpdateRewardView() {
    if (!rewardImage) return;
    const int place = PlaceOfPrize();
    const Ref<RewardEventData> reward = part && place >= 0 ? part->GetReward(place) : nullptr;
    rewardImage->Object().SetActive(bool(reward));
    if (reward && reward->RewardIcon()) rewardImage->SetSprite(reward->RewardIcon());
}

// Needs both arrows; without them the league's icon is left alone too. Without a part, or at a
// table for teams, the list of leagues stays empty, which hides arrows and icon.
void UILeaderboardItem::UpdateLeagueMove() {
    if (!leagueMoveUp || !leagueMoveDown) return;
    // At a table for teams nobody rises.
    const bool hasLeagues = part && !part->IsTeamTournament();
    const Shared<M3SettingsTournamentData> rules = hasLeagues ? part->M3SettingsData() : nullptr;
    // Rising is tested first and rules out falling, so at most one arrow shows. From league 5
    // nobody rises and from league 0 nobody falls.
    const bool up = rules && rank > 0 && part->League <= 4 && rank <= rules->conditionLevelUp;
    const bool down = rules && !up && part->League > 0 && rank > rules->conditionLevelDown;
    leagueMoveUp->Object().SetActive(up);
    leagueMoveDown->Object().SetActive(down);
    const auto& leagues = hasLeagues ? part->GetLeagueViewData() : std::vector<LeagueViewData>();
    // The flags count as 1 or 0. In league 2, with conditionLevelUp 5 and conditionLevelDown 20,
    // rank 3 leads to league 3, rank 12 stays in 2 and rank 21 goes to 1.
    const auto target = size_t(part ? part->League + up - down : 0);
    if (!leaguesIcon) return;
    leaguesIcon->Object().SetActive(target < leagues.size());
    if (target < leagues.size())
        leaguesIcon->SetSprite(leagues[target].leagueMiniSprite ? leagues[target].leagueMiniSprite
                                                                : leagues[target].leagueSprite);
}

// The picture may arrive when the row already shows somebody else, so the id is copied into the
// check and compared with shownId at that moment.
void UILeaderboardItem::LoadPlayerIcon(const M3TournamentLeaderboardDTO& itemDTO) {
    if (avatarEmpty) LeaderboardFaces::Show(itemDTO, avatarEmpty, [this, id = itemDTO.id] { return id == shownId; });
}

void UILeaderboardItem::OnRewardButtonClick() {
    const int place = PlaceOfPrize();
    const auto prizes = part && place >= 0 ? part->Prizes(place) : std::vector<Products::Product>();
    // This leaves without a part as well, so the part can be used unasked below.
    if (prizes.empty()) return;
    const Ref<DetailRewardDialog> details = Windows()->GetWindow<DetailRewardDialog>("DetailRewardDialog");
    details->Open({}, {prizes, rewardImage->Get<engine::RectTransform>()});
    if (part->IsTeamTournament()) details->TopScoreSet(part->Status != M3TournamentStatus::End);
}

// ---- Others

void UIResultLeaderboardItem::Describe(ClassInfo<UIResultLeaderboardItem>& c) {
    c.Base<UILeaderboardItem>();
    FIELDS(c, rewardText);
}

// Called through SetMyPlace like the usual one, but the place doesn't matter here: it asks for the
// prizes without a place and shows the count of the first. Without prizes the text is emptied, so
// that no number stays from before.
void UIResultLeaderboardItem::UpdateRewardView() {
    const std::vector<Products::Product> prizes = part ? part->Prizes() : std::vector<Products::Product>();
    rewardText->SetText(prizes.empty() ? "" : engine::AmountText(prizes.front().Count()));
}

void UITeamTournamentLeaderboardItem::Describe(ClassInfo<UITeamTournamentLeaderboardItem>& c) {
    c.Base<UILeaderboardItem>();
    FIELDS(c, iconBack, teamEditButton);
}

// The own row takes the badge of the team the player is in now, if there is one, and other rows
// take the entry's. The button is switched off as well as on, because a row can pass from one team
// to another.
void UITeamTournamentLeaderboardItem::LoadPlayerIcon(const M3TournamentLeaderboardDTO& itemDTO) {
    const auto& teams = Game()->TeamsController();
    const int badge = itemDTO.mine && teams->CurrentTeam() ? teams->CurrentTeam()->badge : itemDTO.aid;
    if (const auto icon = teams->BadgeIcon(badge)) avatar->SetSprite(icon);
    if (const auto back = teams->BadgeBack(badge)) iconBack->SetSprite(back);
    if (teamEditButton) teamEditButton->SetActive(itemDTO.mine && teams->IsCreator());
}

void UILeaderboardDiceTournamentItem::Describe(ClassInfo<UILeaderboardDiceTournamentItem>& c) {
    c.Base<UILeaderboardItem>();
    FIELDS(c, skinsElementGO, defaultSkinIndex);
}

void UILeaderboardDiceTournamentItem::SetUIItemData(const M3TournamentLeaderboardDTO& itemDTO,
                                                    const Ref<TournamentPart>& itsPart) {
    // Has to come first, as it sets the rank that chooses the skin.
    UILeaderboardItem::SetUIItemData(itemDTO, itsPart);
    const int last = int(skinsElementGO.size()) - 1;
    // With six skins, the player gets 5, rank 2 gets 1, rank 7 gets 3 and rank 11 gets
    // defaultSkinIndex. Without a rank it is -1, which matches none, so all are switched off.
    const int skin = itemDTO.mine ? last : rank < 1 ? -1 : rank <= 3 ? rank - 1 : rank <= 10 ? 3 : defaultSkinIndex;
    for (int i = 0; i <= last; ++i) skinsElementGO[size_t(i)]->SetActive(i == skin);
}

void UITournamentShortRatingElement::Describe(ClassInfo<UITournamentShortRatingElement>& c) {
    c.Base<Component>();
    FIELDS(c, playerName, icon, sign);
}

void UITournamentShortRatingElement::Show(const M3TournamentLeaderboardDTO& itemDTO) {
    const std::string who = (itemDTO.isTeam ? "team " : "") + itemDTO.id; // teams and players may have the same ids
    // The same one again changes nothing and doesn't pop up. The player's own entry is always
    // shown afresh, since name and face come from the save.
    if (std::exchange(shownId, who) == who && !itemDTO.mine) return;
    playerName->SetText(itemDTO.isTeam ? itemDTO.name : LeaderboardFaces::NameOf(itemDTO));
    if (sign) sign->Object().SetActive(itemDTO.isTeam);
    if (itemDTO.isTeam) {
        icon->SetSprite(Game()->TeamsController()->BadgeBack(itemDTO.aid));
        sign->SetSprite(Game()->TeamsController()->BadgeIcon(itemDTO.aid));
    } else {
        LeaderboardFaces::Show(itemDTO, icon, [this, who] { return who == shownId; });
    }
    // It grows from 0.7 to full size, and only while it is active.
    if (IsActive()) engine::Tween::Scale(&Object(), 1, 0.3f).From(Vector3(0.7f, 0.7f, 1)).Ease(engine::Ease::OutBack);
}
