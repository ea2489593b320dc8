#pragma once
#include "hidden_object/classic/league/speed_event_model.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Button;
class Image;
class InputField;
class RectTransform;
class ScrollRect;
class Text;
} // namespace engine

namespace SpeedEvents {

// One player's line.
class LeaguePlayerRow : public Component {
public:
    static void Describe(ClassInfo<LeaguePlayerRow>& c);
    void Show(const SpeedEventPlayer& player, int64_t coins);

private:
    Ref<engine::Text> place, playerName, items, prize;
    Ref<SceneObject> mine, coin;
};

// One of the event's rooms, with the best play there. A tap plays it.
class LeagueRoomView : public Component {
public:
    static void Describe(ClassInfo<LeagueRoomView>& c);
    void Show(int roomId, int best);
    void Play();

private:
    int room = 0;
    Ref<engine::Image> picture;
    Ref<engine::Text> title, items;
};

// The league: first what it is, then its rules and the player's name, from then on the places, and in the end the
// reward. It follows the model while it is open.
class LeagueWindow : public BaseDialog {
public:
    static constexpr const char* Id = "SpeedLeagueWindow";
    static void Describe(ClassInfo<LeagueWindow>& c);
    void GoOn(); // the button below a page of words
    void Collect();
    void OnOpen(const Params& param) override;

private:
    enum class Page { Quiet, Intro, Rules, ChooseName, Places };
    Page PageNow() const;
    void Refresh();
    void ShowWords(Page page);
    void ShowPlaces();
    void ShowRows();
    void ShowTimeLeft();

    Ref<SceneObject> words, places, collectButton, rooms, timer;
    Ref<engine::Text> story, goOnText, timeLeft, rewardText, collectText;
    Ref<engine::InputField> nameField;
    Ref<engine::ScrollRect> board;
    Ref<engine::RectTransform> list; // on it
    Ref<LeaguePlayerRow> row;        // copied for each player
    std::vector<Ref<LeagueRoomView>> roomViews;
    std::vector<Ref<LeaguePlayerRow>> rows;
    bool isStale = false;
    int shownPlace = 0; // to which the board was scrolled
};

} // namespace SpeedEvents
