/*
 * Draws the energy level of the HUD and the praise for a chain of blasts. Others write Value, and
 * OnFrame brings the picture after it; the popup is given its length first, then ShowElement plays
 * it through and destroys it.
 */
#include "match3/hud/energy_bar.h"

#include "data/language/language.h"
#include "engine/animation/particles.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

void EnergyBar::Describe(ClassInfo<EnergyBar>& c) {
    c.Base<Component>();
    FIELDS(c, rainbow, liquid, bubblesPS);
}

Vector3 EnergyBar::GetEnergyPos() const { return liquid->Transform().WorldRect().Center(); }

void EnergyBar::PlayRefreshAnim() {
    ShowRainbow();
    rainbow->Play("Appear");
    rainbow->Queue("Idle");
}

void EnergyBar::OnFrame() {
    // Clamping both fields together keeps a Value of 1.2 from differing again on the next frame.
    // prevVal starts at -1, so the first frame draws even a 0.
    if (Value == prevVal) return;
    prevVal = Value = std::clamp(Value, 0.f, 1.f);
    liquid->SetFillAmount(Value);
    if (Value == 0)
        engine::ParticleSystem::StopAll(bubblesPS->Object(), true);
    else if (!bubblesPS->IsPlaying())
        bubblesPS->Play();
}

void UIExplosionChainPopupTween::Describe(ClassInfo<UIExplosionChainPopupTween>& c) {
    c.Base<UIElementBaseAnimation>();
    FIELDS(c, scales, colors);
}

void UIExplosionChainPopupTween::ShowElement(UIAnimationMode) {
    using engine::Tween;
    const Ref<engine::Text> text = GetInChildren<engine::Text>(true);
    text->SetText(Language::Get("BoomX" + std::to_string(length), "Match3"));
    const Gradient& gradient = colors.at(size_t(Random::Range(0, int(colors.size()))));
    engine::TextStyle style = text->Style();
    style.corners[0] = style.corners[1] = gradient.top;
    style.corners[2] = style.corners[3] = gradient.bottom;
    text->SetStyle(style);
    text->SetColor(text->GetColor().WithAlpha(0));
    Object().SetLocalScale({0.5f, 0.5f, 1});
    Object().SetActive(true);
    // at() throws past the end, so `scales` needs an entry for each length that is passed, counted
    // from 0.
    seq = Tween::Sequence()
              .Append(Tween::Scale(&Object(), scales.at(size_t(length)), 0.1f))
              .Join(Tween::Fade(text, 1, 0.1f))
              .Wait(0.5f)
              .Append(Tween::Scale(&Object(), 0.9f, 0.2f))
              .Join(Tween::Fade(text, 0, 0.2f))
              .Then(this, [this] { Object().Destroy(); });
}
