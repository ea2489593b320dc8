/*
 * Dresses a layered figure from a short text and moves its lips and body. SetLook splits the text
 * into person, mood and pose and picks a sprite for each layer from them. Talk starts the head's
 * clip and sets the time at which OnFrame rewinds it. The look is kept, so enabling the figure
 * dresses it again.
 */
#include "story/dialogues/half_figure.h"

#include "engine/animation/clip_player.h"
#include "engine/animation/tween.h"
#include "engine/assets/asset_store.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"
#include "engine/ui/image.h"

void HalfFigure::Describe(ClassInfo<HalfFigure>& c) {
    c.Base<Component>();
    c.Needs<engine::RectTransform>();
    FIELDS(c, look, back, body, face, say, say2, blink, arms, head);
}

void HalfFigure::SetLook(std::string_view value) {
    look = value;
    const std::string person = engine::ToLower(engine::TakeUntil(value, ' '));
    // Each TakeUntil cuts its word off the front of value, so mood must be read before pose gets
    // the remainder. "Orvina joy" leaves nothing, and the pose is "rest".
    const std::string mood(engine::TakeUntil(value, ' ')), pose(value.empty() ? "rest" : value);
    const auto find = [&](const char* part, const std::string& variant) {
        return engine::AssetStore::Get<engine::Sprite>("story", person + "_" + part + "_" + variant);
    };
    // A pose has arms of its own, and perhaps a body; also arms for one mood, or heads.
    const auto either = [](const Ref<engine::Sprite>& special, const Ref<engine::Sprite>& usual) {
        return special ? special : usual;
    };
    back->SetSprite(find("back", mood));
    body->SetSprite(either(find("body", pose), find("body", "rest")));
    // For "Finch worry letter" this tries finch_head_letter_worry first and then finch_head_worry.
    face->SetSprite(either(find("head", pose + "_" + mood), find("head", mood)));
    say->SetSprite(find("say", mood));
    say2->SetSprite(find("say2", mood));
    blink->SetSprite(find("blink", mood));
    arms->SetSprite(either(find("arms", pose + "_" + mood), find("arms", pose)));
}

void HalfFigure::Talk(float seconds) {
    // A second call replaces the end time and doesn't add to it.
    talksUntil = Clock::Now() + seconds;
    head->Play("talk");
}

void HalfFigure::OnFrame() {
    if (head->IsPlaying() && Clock::Now() >= talksUntil) head->Rewind();
}

void HalfFigure::Bounce() {
    // A bounce still under way is finished first, so the new one starts from the settled scale.
    engine::Tween::Complete(&Object());
    engine::Tween::PunchScale(&Object(), {-0.012f, 0.024f, 0}, 0.35f, 4, 0.3f);
}
