#include "engine/animation/figure.h"

#include "engine/animation/read_xml.h"
#include "engine/draw/renderer.h"
#include "engine/ui/image.h"

#include <sstream>

namespace engine {

std::unique_ptr<FigureData> FigureData::Read(std::string_view xml, std::string_view file) {
    pugi::xml_document document;
    if (!ReadXml(document, xml, file)) return nullptr;
    auto data = std::make_unique<FigureData>();
    const pugi::xml_node root = document.document_element();
    std::ostringstream layout;
    root.child("body").print(layout, "", pugi::format_raw);
    data->body = ReadLayout(layout.str(), file);
    if (!data->body) return nullptr;
    data->body->SetName("body");
    for (const pugi::xml_node element : root.children("clip")) {
        data->clips.push_back(AnimationClip::Read(element, file));
        if (!data->clips.back()) return nullptr;
    }
    return data;
}

Ref<AnimationClip> FigureData::Find(std::string_view name) const {
    for (const auto& clip : clips)
        if (clip->name == name) return clip.get();
    return {};
}

float FigureData::Duration(std::string_view name) const {
    const Ref<AnimationClip> clip = Find(name);
    return clip ? clip->length : 1;
}

void Figure::Describe(ClassInfo<Figure>& c) {
    c.Base<Animated>();
    FIELDS(c, data, animation, loops, mix);
    c.Property("color", &Figure::GetColor, &Figure::SetColor);
}

void Figure::OnCreated() { Initialize(); }

namespace {

// Canvases show images instead of sprites, in the order of the objects.
void PutOnCanvas(SceneObject& part) {
    if (const Ref<SpriteRenderer> sprite = part.Get<SpriteRenderer>()) {
        const Vector3 place = part.LocalPosition();
        const Ref<Image> image = part.Add<Image>();
        image->SetSprite(sprite->Sprite());
        image->SetColor(sprite->Color());
        image->raycastTarget = false;
        const RectTransform* parent = RectTransform::Of(part.Parent());
        RectTransform& rect = image->Transform();
        rect.SetAnchors(parent ? parent->Pivot() : Vector2(), parent ? parent->Pivot() : Vector2());
        if (sprite->Sprite()) {
            rect.SetPivot(sprite->Sprite()->Art().pivot);
            rect.SetSize(sprite->Sprite()->Size() / Sprite::PixelsPerUnit);
        }
        part.SetLocalPosition(place);
        sprite->Destroy();
    }
    for (SceneObject* child : part.Children()) PutOnCanvas(*child);
}

} // namespace

void Figure::SetData(const Ref<FigureData>& newData, std::string startWith, bool itLoops) {
    data = newData;
    animation = std::move(startWith);
    loops = itLoops;
    Initialize();
}

void Figure::Initialize() {
    if (body) body->DestroyNow();
    body = nullptr;
    rest.clear();
    colors.clear();
    Rest();
    if (!data) return;
    body = Clone(*data->body, &Object());
    if (Canvas::RootOf(Object())) {
        PutOnCanvas(*body);
        body->SetLocalScale(Vector3(1, 1, 1) * Sprite::PixelsPerUnit);
    }
    const auto note = [](std::vector<RestValue>& where, const AnimatedField& field) {
        if (!field.Count()) return;
        where.push_back({field, {}, {}});
        field.Get(where.back().numbers.data());
    };
    std::vector<std::string> known;
    for (const auto& clip : data->clips)
        for (const AnimationClip::Track& track : clip->tracks) {
            const std::string name = track.of + ":" + track.field;
            if (std::find(known.begin(), known.end(), name) != known.end()) continue;
            known.push_back(name);
            if (const Ref<SceneObject> part = track.Find(*body)) note(rest, AnimatedField(*part, track.field));
        }
    body->Visit(true, [&](const SceneObject& part) {
        note(colors, AnimatedField(const_cast<SceneObject&>(part), "color"));
        return false;
    });
    Tint();
    if (!animation.empty()) SetAnimation(animation, loops);
    mixed = mix; // there is nothing to pass from
    Pose();
}

void Figure::Rest() {
    queue.clear();
    current.clear();
    run = {};
    run.ended = true;
    for (RestValue& value : rest) value.field.Get(value.leaving.data());
    mixed = 0;
}

void Figure::Pose() const {
    // What the animation leaves alone rests.
    for (const RestValue& value : rest) value.field.Set(value.numbers.data(), value.field.Count());
    run.Show();
    if (mixed >= mix) return;
    const float part = Eased(Ease::InOutSine, mixed / mix);
    for (const RestValue& value : rest) {
        Numbers now{};
        value.field.Get(now.data());
        for (size_t i = 0; i < now.size(); ++i) now[i] = Lerp(value.leaving[i], now[i], part);
        value.field.Set(now.data(), value.field.Count());
    }
}

void Figure::SetAnimation(std::string_view name, bool itLoops) {
    Rest();
    current = name;
    currentLoops = itLoops;
    const Ref<AnimationClip> clip = data ? data->Find(name) : Ref<AnimationClip>();
    if (!clip) return;
    run = ClipRun(clip, *this);
    run.Restart();
}

void Figure::AddAnimation(std::string_view name, bool itLoops) {
    if (run.ended && queue.empty())
        SetAnimation(name, itLoops);
    else
        queue.emplace_back(name, itLoops);
}

void Figure::Animate(float seconds) {
    const bool mixing = mixed < mix;
    mixed += seconds;
    if (!run.ended) {
        run.Advance(seconds, {}, !currentLoops || !queue.empty());
        if (run.ended && !queue.empty()) {
            auto rest = std::exchange(queue, {});
            const auto [name, itLoops] = rest.front();
            rest.erase(rest.begin());
            SetAnimation(name, itLoops);
            queue = std::move(rest);
            return;
        }
    }
    if (mixing) Pose();
}

void Figure::SetColor(Color tint) {
    color = tint;
    Tint();
}

void Figure::Tint() const {
    for (const RestValue& value : colors) {
        const Color tinted = Color{value.numbers[0], value.numbers[1], value.numbers[2], value.numbers[3]} * color;
        value.field.Set(&tinted.r, 4);
    }
}

} // namespace engine
