/*
 * Turns the objects of an act into things on the screen. The window goes through the act and each
 * object calls back the window method for its kind; the bubble is passed on to the popup view, and
 * an item to wait for goes to the manager instead. The window reuses one arrow for the interface,
 * one for the room, one effect and one bubble, and only the dark area is made anew. Hide therefore
 * has to come between acts, or parts of the old one would remain.
 */
#include "hidden_object/classic/lessons/tutorial_window.h"

#include "data/language/language.h"
#include "engine/scene/layout.h"
#include "engine/ui/text.h"
#include "hidden_object/classic/held_timer.h"
#include "hidden_object/classic/lessons/tutorial_manager.h"

// ---- What an act consists of

void TutorialArrow::Show(TutorialWindow& window) const { window.ShowArrow(*this); }
void TutorialFX::Show(TutorialWindow& window) const { window.ShowFX(*this); }
void TutorialDisabledArea::Show(TutorialWindow& window) const { window.ShowDarkArea(*this); }
void TutorialPopup::Show(TutorialWindow& window) const { window.ShowPopup(*this); }
void TutorialSublingIndex::Show(TutorialWindow& window) const { window.SetOrder(sublingIndex); }
void WaitTapHO::Show(TutorialWindow&) const { TutorialManager::Instance()->SetWaitHOId(*this); }

// ---- The window

void TutorialWindow::Describe(ClassInfo<TutorialWindow>& c) {
    c.Base<Component>();
    FIELDS(c, _windowRoot, _arrow, _popup, _spriteArrow, _particelFX);
}

void TutorialWindow::Show(const TutorialAct& act) {
    // Objects take effect in the order of the array, and a later one can override an earlier one.
    // A dark area after a popup brings the character to the front even if the popup had put it at
    // the back.
    for (const Shared<TutorialObject>& step : act.array)
        if (step) step->Show(*this);
}

void TutorialWindow::Hide() {
    // Undoes a SetOrder of the previous act, so each act starts with the window in front.
    Object().SetLastSibling();
    HideAll();
    ON_HIDE.Raise();
}

void TutorialWindow::HideAll() {
    _popup->ChangeSortingLayer(0);
    _arrow->Object().SetActive(false);
    _popup->Hide();
    for (const Ref<SceneObject>& part : {_spriteArrow, _particelFX})
        if (part) part->SetActive(false);
    // The panel is an instance made for one act. The reference is cleared as well, so that the
    // next Hide does not destroy it twice.
    if (_darkAreaPanel) _darkAreaPanel->Destroy();
    _darkAreaPanel = nullptr;
}

void TutorialWindow::SetOrder(TutorialSublingIndex::SublingIndex order) {
    if (order == TutorialSublingIndex::SublingIndex::last)
        Object().SetLastSibling();
    else
        Object().SetFirstSibling();
}

void TutorialWindow::ShowArrow(const TutorialArrow& arrow) {
    const bool isOnWindow = arrow.type == TutorialArrow::ObjectType::ui;
    // One of the two arrows is shown and the other switched off. If the room's arrow is missing,
    // the window's arrow still goes off and nothing else happens.
    const Ref<SceneObject> shown = isOnWindow ? Ref<SceneObject>(&_arrow->Object()) : _spriteArrow;
    _arrow->Object().SetActive(isOnWindow);
    if (_spriteArrow) _spriteArrow->SetActive(!isOnWindow);
    if (!shown) return;
    if (isOnWindow) {
        _arrow->SetAnchors(arrow.anchor, arrow.anchor);
        _arrow->SetAnchoredPosition(arrow.position.XY());
    } else {
        shown->SetPosition(arrow.position);
    }
    shown->SetLocalAngles(arrow.rotation);
    shown->SetLocalScale(arrow.scale);
}

void TutorialWindow::ShowFX(const TutorialFX& fx) {
    if (!_particelFX) return;
    _particelFX->SetPosition(fx.position);
    _particelFX->SetLocalScale(fx.scale);
    _particelFX->SetActive(true);
}

void TutorialWindow::ShowDarkArea(const TutorialDisabledArea& area) {
    if (_darkAreaPanel) _darkAreaPanel->Destroy();
    _darkAreaPanel = area.prefab->Make(_windowRoot.Get());
    // The dark area goes behind its siblings under the root, so that they stay visible on top of
    // it, and then the character is moved to the front.
    _darkAreaPanel->SetFirstSibling();
    _popup->ChangeSortingLayer(1);
}

// ---- The bubble

void TutorialPopupView::Describe(ClassInfo<TutorialPopupView>& c) {
    c.Base<Component>();
    FIELDS(c, _characterImage, _popupButtonGO, _popupButtonText, _popupRect, _topTail, _bottomTail, _centerBottom);
    FIELDS(c, _rightBottom, _popupText, tapCatcher);
}

void TutorialPopupView::Show(const TutorialPopup& popup) {
    SetCharacter(popup.characterShow, popup.characterUnderUILayer ? -1 : 1);
    const bool isSpeech = popup.bubleType == TutorialPopup::BubbleType::simple;
    const std::string sheet = "HiddenObject";
    // Words that are no key of the sheet are shown as they are. The manager's ShowTutorialAct can
    // thus put either a key or finished text into a popup.
    const std::string words = Language::Has(popup.text, sheet) ? Language::Get(popup.text, sheet) : popup.text;
    (isSpeech ? _popupText : _popupButtonText)->SetText(words);
    _popupRect->Object().SetActive(isSpeech);
    _popupButtonGO->SetActive(!isSpeech);
    // Only the simple bubble is placed. For the one with a button, the position, size, tail, scale
    // and stopTimers of the popup have no effect.
    if (isSpeech) PlaceBubble(popup);
}

void TutorialPopupView::PlaceBubble(const TutorialPopup& popup) {
    using enum TutorialPopup::Tail;
    _topTail->SetActive(popup.tail == top);
    _bottomTail->SetActive(popup.tail == bottom);
    _centerBottom->SetActive(popup.tail == centerBottom);
    _rightBottom->SetActive(popup.tail == rightBottom);

    using Anchor = TutorialPopup::BubbleAnchor;
    const Vector2 anchor = popup.bubbleAnchor == Anchor::right    ? Vector2{1, 0}
                           : popup.bubbleAnchor == Anchor::center ? Vector2{0.5f, 0.5f}
                                                                  : Vector2{0, 0};
    _popupRect->SetAnchors(anchor, anchor);
    _popupRect->SetSizeDelta(popup.bubblePixelScale);
    _popupRect->SetAnchoredPosition(popup.bubblePosition);
    // On the left it is mirrored, so that its tail points the other way, and the words once more.
    const Vector3 usual = popup.bubbleAnchor == Anchor::left ? Vector3(-1, 1, 1) : Vector3(1, 1, 1);
    // On the left, bubble and words both get -1 in x, and the two cancel out for the words: -1 *
    // -1 = 1, so they stay readable. A given otherPosition replaces this scale entirely, so a left
    // bubble that should be mirrored needs the negative x in it.
    const Vector3 scale = popup.isOtherPosition ? popup.otherPosition : usual;
    _popupRect->Object().SetLocalScale(scale);
    _popupText->Object().SetLocalScale(scale);
    tapCatcher->SetActive(popup.stopTimers);
    // GetOrAdd keeps it at one pause if a second popup is shown without a Hide between them. Hide
    // destroys the component, whose OnDisabled releases the time.
    if (popup.stopTimers) _popupRect->Object().GetOrAdd<TutorialStopTimeScript>();
}

void TutorialPopupView::SetCharacter(TutorialPopup::CharacterPosition position, int orderLayer) {
    using enum TutorialPopup::CharacterPosition;
    _characterImage->Object().SetActive(position != none);
    if (position != none) {
        // The character stands 147 inwards from its edge and faces the middle. On the right that
        // gives anchor 1, x = -147 and a mirrored scale of -0.95; on the left anchor 0, x = 147
        // and 0.95.
        const float side = position == right ? 1.f : 0.f, towards = position == right ? -1.f : 1.f;
        _characterImage->SetAnchors({side, 0}, {side, 0});
        _characterImage->SetAnchoredPosition({147 * towards, 264});
        _characterImage->Object().SetLocalScale({0.95f * towards, 0.95f, 1});
    }
    ChangeSortingLayer(orderLayer);
}

void TutorialPopupView::ChangeSortingLayer(int orderLayer) {
    // Only the sign matters: 0 and -1 both put the character behind its siblings.
    if (orderLayer > 0)
        _characterImage->Object().SetLastSibling();
    else
        _characterImage->Object().SetFirstSibling();
}

void TutorialPopupView::Hide() {
    tapCatcher->SetActive(false);
    _popupButtonGO->SetActive(false);
    _popupRect->Object().SetActive(false);
    if (const auto pause = _popupRect->Get<TutorialStopTimeScript>()) pause->Destroy();
    SetCharacter(TutorialPopup::CharacterPosition::none, 0);
}

// The time stands still for as long as this hold is kept, so it is stored in the component and not
// dropped at the end of the call.
void TutorialStopTimeScript::OnStarted() { pause = ClassicTime::Stop(); }
