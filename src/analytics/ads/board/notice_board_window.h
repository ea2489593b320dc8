#pragma once
#include "prelude.h"
#include "services/ads/notice_board.h"
#include "ui/windows/game_waits.h"

namespace engine {
class Image;
class Text;
} // namespace engine
class NoticeCardView;
struct NoticeCard;

// A card of the notice-board, above everything else. A ring round the close button fills in eight seconds; then the
// card is read, and the cross has become a tick. Who closes it earlier gets nothing, and no harm is done.
class NoticeBoardWindow : public Component {
public:
    static void Describe(ClassInfo<NoticeBoardWindow>& c);
    static constexpr double ReadingTime = 8;

    // For the board's networks (services/ads): hangs it up.
    static void HangUp();
    static bool HasCard();
    static void Show(NoticeBoard::Reading reading);
    static const Ref<NoticeBoardWindow>& Current() { return current; }
    static const NoticeCard* Next(); // the card that comes when one reads; none if the board is empty

    void OnCloseClick(); // the cross or the tick
    void FinishReading();
    void End(bool failed);
    bool IsRead() const { return isRead; }

    void OnFrame() override;

    // For journeys.
    static inline bool isEmpty = false; // nobody has pinned anything
    static inline int nextId = 0;       // the card that comes next; 0: it isn't chosen yet

private:
    void Open(NoticeBoard::Reading itsReading);
    void ShowPromise();
    void ShowNeighbours(int except);
    static void ShowBanner(bool shown);

    static inline Ref<NoticeBoardWindow> current;
    Ref<NoticeCardView> card;
    std::vector<Ref<engine::Image>> others; // drawings of the cards beside it
    Ref<engine::Image> ring;
    Ref<SceneObject> cross, tick, promise, reward;
    Ref<engine::Text> promiseText;

    NoticeBoard::Reading reading;
    double shownAt = 0;
    int secondsLeft = 0;
    bool isRead = false;
    GameWaits gameWaits;
};

// On a picture that invites to read: it shows the drawing of the card that will come.
class NextCardDrawing : public Component {
public:
    static void Describe(ClassInfo<NextCardDrawing>& c) { c.Base<Component>(); }
    void OnEnabled() override;
};
