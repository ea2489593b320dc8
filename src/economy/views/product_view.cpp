/*
 * Shows a product or a bare kind of reward as a picture with its amount, and animates its coming
 * and going. SetOrigin and ShowKind both fill it through SetAmount, but decide differently whether
 * the amount is seen. Drop builds the tween of its arrival, and Fly sends it off with its flight
 * element, after whose landing the counters are refreshed.
 */
#include "economy/views/product_view.h"

#include "core/audio/audio_manager.h"
#include "economy/flights/flight_elements.h"
#include "economy/products/product_sources.h"
#include "engine/animation/clip_player.h"
#include "engine/ui/image.h"
#include "ui/hud/hud_manager.h"
#include "ui/text/text_formatters.h"
#include "ui/windows/ui_main_controller.h"

void UIBaseProduct::Describe(ClassInfo<UIBaseProduct>& c) {
    c.Base<Component>();
    FIELDS(c, textGO, text, additionalText, anim, animationEnabled, textEnabled, showTextForSingle, textFormatter);
    FIELDS(c, picture, nameText, big, amountFormat);
}

void UIBaseProduct::OnCreated() {
    if (!anim) anim = Get<engine::ClipPlayer>();
}

// The product needs a source, whose id names the copy; this view itself stays unchanged.
Ref<UIBaseProduct> UIBaseProduct::CopyFor(const Products::Product& product, SceneObject* parent) const {
    const Ref<UIBaseProduct> copy = Clone(*this, parent);
    copy->Object().SetName(product.Source()->Id());
    copy->SetOrigin(product);
    return copy;
}

// ---- What it shows

void UIBaseProduct::SetOrigin(const Products::Product& product) {
    origin = product;
    // The order counts: SetAmount needs the kind to choose the picture, and CheckEnabled looks at
    // the text that SetAmount has written.
    if (product.Source()) kind = product.Type();
    SetAmount(product.Count());
    CheckEnabled();
    AddFlightElement();
}

void UIBaseProduct::ShowKind(RewardType type, int amount) {
    kind = type;
    SetAmount(amount);
    // CanShowText asks for a product with a source, which a bare kind doesn't bring, so the text
    // itself decides here.
    if (text) SetActiveAmountText(textEnabled && !text->GetText().empty());
}

void UIBaseProduct::AddFlightElement() {
    // An element that is there already is kept, so repeated calls don't pile them up.
    if (picture && kind && !Get<IUIFlightElement>()) AddUsualFlightElement(Object(), *kind);
}

// A look fills its picture to the edge, where others have room round them: it must not reach over the next one.
static void KeepWithin(const engine::RectTransform& own, engine::RectTransform& picture) {
    // In a view 100 wide, a picture of 120 becomes 90 by 90, while one of 80 keeps its size.
    const float room = own.Width() * 0.9f;
    if (picture.Width() > room) picture.SetSize({room, room});
}

void UIBaseProduct::SetAmount(int amount) {
    const bool showsKind = picture && kind;
    const auto look = origin.Source().As<Products::BuildingSkinSource>();
    const Ref<engine::Sprite> itsPicture = look ? look->Picture() : nullptr;
    // A building look shows its own picture if it has one, and otherwise the usual one for the
    // kind.
    if (showsKind) picture->SetSprite(itsPicture ? itsPicture : RewardPicture(*kind, amount, big));
    if (showsKind && itsPicture && big) KeepWithin(*engine::RectTransform::Of(&Object()), picture->Transform());
    if (showsKind && nameText) nameText->SetText(RewardName(*kind));
    if (text && textFormatter)
        text->SetText(textFormatter->Format({amount}));
    else if (text && showsKind)
        text->SetText(RewardAmountText(*kind, amount, amountFormat));
}

bool UIBaseProduct::CanShowText() const {
    // A count of 0 hides the amount, and a count of 1 needs showTextForSingle. An empty text
    // counts against it only where there is a picture.
    return origin.Source() && text && textEnabled && !(picture && text->GetText().empty()) &&
           (origin.Count() > 1 || (origin.Count() == 1 && showTextForSingle));
}

void UIBaseProduct::CheckEnabled() {
    const bool show = CanShowText();
    if (text) text->Object().SetActive(show);
    if (textGO) textGO->SetActive(show);
    if (anim) anim->SetEnabled(animationEnabled);
}

void UIBaseProduct::SetActiveAmountText(bool active) {
    if (text) text->Object().SetActive(active);
    if (textGO) textGO->SetActive(active);
    for (const Ref<engine::Text>& more : additionalText) more->Object().SetActive(active);
}

void UIBaseProduct::InitAnimatedNumericText() {
    const std::string format = textFormatter && text ? textFormatter->FormatString() : std::string();
    animatedNumericText = MakeShared<DefaultAnimatedNumericText>();
    // Without a format of its own, 25 reads as "+25".
    animatedNumericText->Init(text, format.empty() ? "+{0}" : format);
}

// ---- Coming and going

engine::Tween UIBaseProduct::Drop(float delay) {
    using engine::Ease, engine::Tween;
    constexpr float Height = 300, Fall = 0.24f;
    const Tween drop = Tween::Sequence();
    const Ref<SceneObject> thing = picture ? &picture->Object() : &Object();
    drop.Target(this).Insert(delay, Tween::Scale(thing, 1, Fall / 2).From(Vector3()));
    if (!picture) return drop;

    // With a delay of 0.5 the picture has its full size at 0.62 and lands at 0.74, when the sound,
    // the squash and the labels begin.
    const float lands = delay + Fall;
    // The present place is taken as the end of the fall, so an earlier drop has to be over when
    // this one is built.
    drop.Insert(delay, Tween::MoveAnchored(&picture->Transform(), picture->Transform().AnchoredPosition(), Fall)
                           .From(picture->Transform().AnchoredPosition() + Vector2{0, Height})
                           .Ease(Ease::InQuad));
    drop.CallAt(lands, [] {
        if (AudioManager::HasInstance()) AudioManager::Instance()->PlayUISound("dice_move_chips", 1);
    });
    drop.Insert(lands, Tween::PunchScale(thing, {0.16f, -0.2f}, 0.4f, 10, 0.6f));
    for (const Ref<SceneObject>& label : {textGO, nameText ? Ref<SceneObject>(&nameText->Object()) : nullptr})
        if (label) drop.Insert(lands, Tween::Scale(label, 1, 0.2f).From(Vector3()).Ease(Ease::OutBack));
    if (textGO) drop.Insert(lands, Tween::PunchRotation(textGO, {0, 0, -16}, 0.9f, 6));
    return drop;
}

void UIBaseProduct::Fly(Action<> onLanded) {
    const Ref<IUIFlightElement> element = Get<IUIFlightElement>();
    // Nothing flies without an element, yet the callback is still paid.
    if (!element) return onLanded();
    // The view and the element may be gone by the landing, hence the checks; onLanded runs
    // regardless, after the counters.
    element->Send(*this, [view = Ref(this), element, onLanded] {
        if (view) view->ApplyOnUI();
        if (element) element->DestroyScenelet();
        onLanded();
    });
}

void UIBaseProduct::ApplyOnUI() {
    if (UIMainController::HasInstance() && Windows()->HUDManager) Windows()->HUDManager->UpdateElements();
}
