/*
 * Carries one card from showing to closing, and puts up the banner strip. HangUp enters the
 * functions in the NoticeBoard hooks; Show makes the window, OnFrame counts the time,
 * FinishReading tells onRead, and End destroys the window and tells onOver. The static current
 * allows one card at a time, and nextId keeps the chosen card, so that a picture inviting to read
 * and the card opened afterwards agree.
 */
#include "analytics/ads/board/notice_board_window.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/ads/banner_placement.h"
#include "analytics/ads/board/notice_card.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "economy/products/products_pack.h"
#include "economy/views/product_view.h"
#include "engine/animation/tweens.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/scene/layout.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/windows/ui_main_controller.h"

void NoticeBoardWindow::Describe(ClassInfo<NoticeBoardWindow>& c) {
    c.Base<Component>();
    FIELDS(c, card, others, ring, cross, tick, promise, reward, promiseText);
    METHODS(c, OnCloseClick);
}

void NoticeBoardWindow::HangUp() {
    NoticeBoard::hasCard = &NoticeBoardWindow::HasCard;
    NoticeBoard::showCard = &NoticeBoardWindow::Show;
    NoticeBoard::showBanner = &NoticeBoardWindow::ShowBanner;
}

bool NoticeBoardWindow::HasCard() { return !isEmpty && !current && !NoticeCards::Hanging().empty(); }

const NoticeCard* NoticeBoardWindow::Next() {
    // NoticeCards::Next notes its card as read, so its answer is kept: until Open clears nextId,
    // further calls get the same card and note nothing more.
    if (nextId) return NoticeCards::Find(nextId);
    const NoticeCard* card = NoticeCards::Next();
    nextId = card ? card->id : 0;
    return card;
}

void NextCardDrawing::OnEnabled() {
    if (const NoticeCard* card = NoticeBoardWindow::Next()) Get<engine::Image>()->SetSprite(card->Drawing());
}

void NoticeBoardWindow::Show(NoticeBoard::Reading reading) {
    const auto layout = engine::AssetStore::Get<engine::Layout>("base_ui", "board/NoticeBoard");
    const Ref<SceneObject> object = layout && HasCard() ? layout->Make() : Ref<SceneObject>();
    // Without a layout or a card the reading is over at once as failed, and onRead is never told.
    if (!object) return reading.onOver(true);
    object->KeepAcrossScenes();
    current = object->Get<NoticeBoardWindow>();
    current->Open(std::move(reading));
}

void NoticeBoardWindow::Open(NoticeBoard::Reading itsReading) {
    reading = std::move(itsReading);
    // Unscaled, so that the reading time doesn't depend on the speed of the game's clock.
    shownAt = Clock::UnscaledNow();
    gameWaits.Begin();
    // The card is fetched before nextId is cleared; the other way round, a different one could
    // come than the picture promised.
    const NoticeCard* next = Next();
    nextId = 0;
    card->Show(*next);
    ShowNeighbours(next->id);
    ShowPromise();
}

// Corners of what else hangs there.
void NoticeBoardWindow::ShowNeighbours(int except) {
    std::vector<const NoticeCard*> hanging = NoticeCards::Hanging();
    std::erase_if(hanging, [except](const NoticeCard* each) { return each->id == except; });
    for (const Ref<engine::Image>& drawing : others) {
        // With fewer cards than pictures, the remaining pictures keep what the layout gave them.
        if (hanging.empty()) return;
        const auto one = hanging.begin() + Random::Range(0, int(hanging.size()));
        drawing->SetSprite((*one)->Drawing());
        // Taken out once it is drawn, so that no two pictures show the same card.
        hanging.erase(one);
    }
}

void NoticeBoardWindow::ShowPromise() {
    const Ref<IAdUnit> unit = Game() && Game()->Ads() ? Game()->Ads()->CurrentUnit() : nullptr;
    const auto pack = unit ? unit->GetReward() : nullptr;
    // Nothing is promised without a unit or a product. Of a larger pack only the first product is
    // shown, with its amount if that is above one.
    promise->SetActive(pack && !pack->products.empty());
    if (!promise->IsActiveSelf()) return;
    if (const Ref<UIBaseProduct> view = pack->products.front().MakeView(reward.Get()))
        view->SetActiveAmountText(pack->products.front().Count() > 1);
}

// ---- Reading

void NoticeBoardWindow::OnFrame() {
    // Stands before the test of isRead, so that the back key also closes a card that has been
    // read.
    if (engine::Input::KeyDown(engine::Key::Back)) return OnCloseClick();
    const double read = Clock::UnscaledNow() - shownAt;
    if (isRead) return;
    ring->SetFillAmount(float(read / ReadingTime));
    if (read >= ReadingTime) return FinishReading();
    // The text is set only when the whole second changes: after 2.3 seconds 5.7 are left, shown as
    // 6. As secondsLeft starts at 0, the first frame already writes 8.
    if (const int left = int(std::ceil(ReadingTime - read)); std::exchange(secondsLeft, left) != left)
        promiseText->SetText(engine::Format(Language::Get("Board.Promise", "Common"), left));
}

void NoticeBoardWindow::FinishReading() {
    // Both the clock and a journey come here, but onRead may be told only once.
    if (std::exchange(isRead, true)) return;
    ring->SetFillAmount(1);
    cross->SetActive(false);
    tick->SetActive(true);
    promiseText->SetText(Language::Get("Board.Thanks", "Common"));
    if (const Ref<engine::Tweens> jump = promise->Get<engine::Tweens>()) jump->Restart("read");
    // Moved into a local first, so that the callback may end the card while it runs.
    const Action<> tell = std::exchange(reading.onRead, {});
    tell();
}

// Closing early is no failure; whether anything was earned depends on onRead having been told
// before.
void NoticeBoardWindow::OnCloseClick() { End(false); }

void NoticeBoardWindow::End(bool failed) {
    // A second call for a card that has already ended does nothing.
    if (current != this) return;
    // The callback is taken out before the window that holds it is destroyed, and current is
    // cleared before the call, so that onOver can already show another card.
    const Action<bool> over = std::exchange(reading.onOver, {});
    current = nullptr;
    Object().Destroy(); // its pictures go with it, and in the next frame the back key is the windows' again
    over(failed);
}

// ---- The banner

void NoticeBoardWindow::ShowBanner(bool shown) {
    static Ref<SceneObject> banner;
    // The reference itself tells whether a banner is up. If none could be made it stays empty, and
    // the next call tries again.
    if (bool(banner) == shown) return;
    if (!shown) return banner->Destroy();
    const auto layout = engine::AssetStore::Get<engine::Layout>("base_ui", "board/NoticeBanner");
    const std::vector<const NoticeCard*> hanging = NoticeCards::Hanging();
    if (!layout || hanging.empty()) return;
    banner = layout->Make();
    banner->KeepAcrossScenes();
    // Drawn directly and not through Next, so a banner doesn't count as a card that was read.
    const int id = hanging[size_t(Random::Range(0, int(hanging.size())))]->id;
    banner->FindBelow("words")->Get<engine::Text>()->SetText(
        Language::Get(std::to_string(id) + ".Headline", "NoticeBoard"));
    // As high as everybody makes room for.
    const float inset = engine::Screen::SafeArea().y / float(engine::Screen::Height());
    // With an inset of 0.02 and a banner of 0.05 the strip reaches from 0.02 to 0.07 of the
    // height.
    engine::RectTransform::Of(banner->FindBelow("strip").Get())
        ->SetAnchors({0, inset}, {1, inset + CameraBannerSafeArea::GetBannerHeightOffset()});
}
