/*
 * Emits, moves and draws short-lived pictures, in a scene or on a canvas. Each late frame Advance
 * starts a round if Play asked for it, emits what is due, ages and moves the particles, and
 * reports the end when nothing lives or will come. Write then turns the particles into quads,
 * called by Build in a scene and by CanvasParticles on a canvas. With `inWorld` particles are kept
 * in world coordinates; otherwise they are relative to the object, and Write applies its
 * placement. Emit, Follow and Write must agree on this.
 */
#include "engine/animation/particles.h"

#include "engine/assets/asset_store.h"
#include "engine/base/clock.h"
#include "engine/ui/graphic.h"

namespace engine {

void ParticleBurst::Describe(ClassInfo<ParticleBurst>& c) { FIELDS(c, time, min, max); }

void Describe(EnumNames<ParticleShape>& e) {
    e.Add("Disc", ParticleShape::Disc).Add("Ring", ParticleShape::Ring).Add("Box", ParticleShape::Box);
}

void ParticleEmitter::Describe(ClassInfo<ParticleEmitter>& c) {
    using P = ParticleEmitter;
    FIELDS(c, duration, loops, plays, prepared, unscaled, rate, bursts, most, shape, area, direction, spread, outwards,
           speed, gravity, drag, sway, inWorld, sprites, lifetime, size, turned, spin, tumble, colors, fade,
           sizeOverLife, tint, onStopped, destroysObject);
    FIELDS(c, path, pathStart);
    c.Method("PlayParticles", &P::Play);
    c.Method("StopParticles", &P::Stop);
}

float ParticleEmitter::Between(Vector2 range) {
    static uint32_t emitters = 0;
    // 0 means not seeded yet. The last bit is set because xorshift would never leave 0, and the
    // counter gives emitters different sequences.
    if (!chance) chance = ++emitters * 2654435761u | 1;
    // Xorshift: quick, and good enough for the eye.
    chance ^= chance << 13;
    chance ^= chance >> 17;
    chance ^= chance << 5;
    // The upper 24 bits fit a float exactly, and make a share from 0 to just under 1.
    return range.x + (range.y - range.x) * float(chance >> 8) / float(1 << 24);
}

float ParticleEmitter::PathLength() const {
    float length = 0;
    for (size_t i = 1; i < path.size(); ++i) length += (path[i] - path[i - 1]).Length();
    return length;
}

// Beyond its ends the line goes straight on.
Vector3 ParticleEmitter::OnPath(float along) const {
    // Needs two points at least, which callers check. On "0,0; 1,0; 1,2" an `along` of 1.5 leaves
    // 0.5 after the first stretch, a quarter of the second, and gives 1,0.5.
    for (size_t i = 1;; ++i) {
        const Vector2 step = path[i] - path[i - 1];
        // Keeps two equal points from dividing by 0.
        const float length = std::max(step.Length(), 1e-6f);
        if (along <= length || i + 1 == path.size()) return path[i - 1] + step * (along / length);
        along -= length;
    }
}

void ParticleEmitter::Follow(Particle& p, float seconds) const {
    const Matrix local = inWorld ? Place() : Matrix{};
    const float next = p.along + p.pace * seconds;
    // Adds the step instead of setting the place, so the offset from the shape and the pull of
    // gravity remain.
    p.position += local.Direction(OnPath(next) - OnPath(p.along));
    p.along = next;
    const float reach = p.size; // looks so far ahead and back, to turn softly round corners
    const Vector3 way = local.Direction(OnPath(next + reach) - OnPath(next - reach));
    p.heading = std::atan2(way.y, way.x) * 180 / Pi;
}

void ParticleEmitter::Start() {
    // Must be off before the loop below, since Advance would call Start again.
    starts = false;
    time = owed = 0;
    // Runs through the longest lifetime in steps of 0.1 seconds, unless particles of an earlier
    // play are still there.
    if (prepared && particles.empty())
        for (float past = 0; past < lifetime.y; past += 0.1f) Advance(0.1f);
}

// Nothing plays afterwards, so Advance returns early and Ended isn't called.
void ParticleEmitter::Clear() {
    Stop();
    particles.clear();
}

void ParticleEmitter::Emit(int count, const Emission& how) {
    const Matrix place = Place();
    const Matrix local = inWorld ? place : Matrix{};
    const float scale = inWorld ? place.Scale().x : 1;
    const ParticleShape from = how.shape.value_or(shape);
    const Vector2 reach = how.area.value_or(area);
    // What goes beyond `most` is dropped, not kept for later.
    for (int i = 0; i < count && int(particles.size()) < most; ++i) {
        const float round = Between({0, 2 * Pi});
        Vector2 at;
        // The square root spreads a disc evenly over its area: a quarter of the particles fall
        // within half the radius.
        if (from == ParticleShape::Box)
            at = {Between({-reach.x, reach.x}), Between({-reach.y, reach.y})};
        else
            at = Vector2{std::cos(round), std::sin(round)} * reach.x *
                 (from == ParticleShape::Ring ? 1 : std::sqrt(Between({0, 1})));
        float way = (direction + Between({-spread / 2, spread / 2})) * Pi / 180;
        // The exact middle has no direction outwards, so there the random angle serves.
        if (outwards) way = at == Vector2() ? round : std::atan2(at.y, at.x);
        const Vector3 velocity = Vector3(std::cos(way), std::sin(way)) * Between(speed);
        Particle p;
        p.position = local.Point(at);
        if (how.position) {
            // The given place is in the world and must be brought into the object's space if the
            // particles live there.
            const Vector3 middle = inWorld ? *how.position : place.Inverse().Point(*how.position);
            p.position = middle + local.Direction(at);
        }
        p.velocity = local.Direction(velocity);
        p.age = 0;
        // Write divides by `life`, and the clamp for paths below needs it to be no less than 0.01.
        p.life = std::max(Between(lifetime), 0.01f);
        p.size = Between(size) * scale;
        p.angle = Between(turned);
        p.spin = Between(spin);
        p.phase = Between({0, 1});
        // The 0.01 keeps the index inside: with three colours the number stays below 2.99, so 2 is
        // the last.
        p.color = how.color        ? *how.color
                  : colors.empty() ? Color()
                                   : colors[size_t(Between({0, float(colors.size()) - 0.01f}))];
        p.sprite = sprites.empty() ? 0 : uint8_t(Between({0, float(sprites.size()) - 0.01f}));
        if (path.size() > 1) {
            const float length = PathLength();
            p.along = length * Between(pathStart);
            p.pace = Between(speed);
            p.position += local.Direction(OnPath(p.along));
            p.velocity = {};
            // Ends the life where the path ends: with 1.5 left at a pace of 0.5 that is 3 seconds,
            // and a shorter life stays as it is.
            if (p.pace > 0) p.life = std::clamp((length - p.along) / p.pace, 0.01f, p.life);
            // No time passes; this just sets the heading for the first picture.
            Follow(p, 0);
        }
        particles.push_back(p);
    }
}

void ParticleEmitter::EmitDue(float seconds) {
    const float before = time;
    time += seconds;
    // A burst is due if its time lies after the last step and up to this one. One at 0 would never
    // lie after it, so the first step of a round takes it in.
    for (const ParticleBurst& burst : bursts)
        if ((burst.time > before || (before == 0 && burst.time == 0)) && burst.time <= time)
            Emit(int(std::lround(Between({float(burst.min), float(burst.max)}))));
    // Carries the fraction over: a rate of 10 at 0.016 seconds adds 0.16 a step, so the seventh
    // reaches 1.12, emits one and keeps 0.12. Time beyond the round doesn't count.
    owed += rate * (std::min(time, duration) - before);
    Emit(int(owed));
    owed -= std::floor(owed);
    if (time < duration) return;
    if (loops)
        time = 0;
    else
        emitting = false;
}

bool ParticleEmitter::Advance(float seconds) {
    if (!IsPlaying()) return false;
    if (starts) Start();
    if (emitting) EmitDue(seconds);
    // Stops at 0, so that a long step with strong drag can't turn the movement round.
    const float keep = std::max(0.f, 1 - drag * seconds);
    const Vector3 pull(0, -gravity * seconds * (inWorld ? Place().Scale().y : 1));
    for (size_t i = 0; i < particles.size();) {
        Particle& p = particles[i];
        p.age += seconds;
        if (p.age >= p.life) {
            // The last particle fills the gap, and `i` stays so that it gets its step too. The
            // order of drawing may change by this.
            p = particles.back();
            particles.pop_back();
            continue;
        }
        p.velocity = (p.velocity + pull) * keep;
        p.position += p.velocity * seconds;
        p.angle += p.spin * seconds;
        if (path.size() > 1) Follow(p, seconds);
        ++i;
    }
    // Comes after all use of the particles, as Ended may destroy the object. The true that follows
    // lets the last picture be cleared away.
    if (!IsPlaying()) Ended();
    return true;
}

void ParticleEmitter::Write(DrawItem& item, const Matrix& placement, Color color) const {
    static const SpriteArt plain;
    const Matrix m = inWorld ? Matrix{} : placement;
    // Sprites of one effect lie on a page or two.
    std::array<uint8_t, 256> pages;
    int pageCount = 0;
    for (size_t i = 0; i < sprites.size() && i < pages.size(); ++i) {
        // Sprites on the same page share a texture slot; a new page takes the next one.
        const std::shared_ptr<Surface> page = sprites[i] ? sprites[i]->Art().page : nullptr;
        int at = 0;
        while (at < pageCount && item.Texture(at) != page) ++at;
        pages[i] = uint8_t(std::min(at, DrawItem::MaxTextures - 1));
        if (at < pageCount || at >= DrawItem::MaxTextures) continue;
        item.SetTexture(page, at);
        ++pageCount;
    }
    std::span<Vertex> v = item.Quads(particles.size());
    for (const Particle& p : particles) {
        const float part = p.age / p.life;
        const Sprite* sprite = p.sprite < sprites.size() ? sprites[p.sprite].Get() : nullptr;
        const SpriteArt& art = sprite ? sprite->Art() : plain;
        // Scales by the longer side: art of 64 by 32 at a size of 0.2 becomes 0.2 wide and 0.1
        // high.
        const float k =
            p.size / std::max(art.size.x, art.size.y) * (sizeOverLife.IsEmpty() ? 1 : sizeOverLife.At(part));
        const float turn = (p.angle + p.heading) * Pi / 180, c = std::cos(turn), s = std::sin(turn);
        // Squeezes the height as a turning sheet would look: with `tumble` 1 and phase 0 it is
        // edge-on after 0.25 seconds and upside down after 0.5.
        const float flat = tumble ? std::cos((p.age * tumble + p.phase) * 2 * Pi) : 1;
        const Vector3 right = m.right * (c * k) + m.up * (s * k), up = (m.up * c - m.right * s) * (k * flat);
        Vector3 middle = m.Point(p.position);
        if (sway.x) middle += m.right * (sway.x * std::sin((p.age * sway.y + p.phase) * 2 * Pi));
        // Centres the whole art on the particle, though the quad covers just its inked part.
        const Vector3 corner = middle + right * (art.inked.x - art.size.x / 2) + up * (art.inked.y - art.size.y / 2);
        const Vector3 width = right * art.inked.width, height = up * art.inked.height;
        Color shade = p.color * tint * color;
        if (!fade.empty()) {
            // With three colours, 0.75 of the life gives 1.5: halfway between the second and the
            // third.
            const float at = part * float(fade.size() - 1);
            const size_t i = std::min(size_t(at), fade.size() - 1), next = std::min(i + 1, fade.size() - 1);
            shade = shade * Lerp(fade[i], fade[next], at - float(i));
        }
        const uint32_t packed = shade.Packed();
        const uint8_t page = sprites.empty() ? 0 : pages[p.sprite];
        const Rect uv = art.uv;
        v[0] = {corner, {uv.x, uv.y + uv.height}, packed, page};
        v[1] = {corner + height, {uv.x, uv.y}, packed, page};
        v[2] = {corner + height + width, {uv.x + uv.width, uv.y}, packed, page};
        v[3] = {corner + width, {uv.x + uv.width, uv.y + uv.height}, packed, page};
        v = v.subspan(4);
    }
}

void ParticleEmitter::PlayAll(const SceneObject& object) {
    for (const Ref<ParticleEmitter>& one : object.GetAllInChildren<ParticleEmitter>()) one->Play();
}

void ParticleEmitter::StopAll(const SceneObject& object, bool clear) {
    for (const Ref<ParticleEmitter>& one : object.GetAllInChildren<ParticleEmitter>()) {
        if (clear)
            one->Clear();
        else
            one->Stop();
    }
}

// ---- In a scene or on a canvas

class CanvasParticles : public Graphic {
public:
    Ref<ParticleSystem> source;

protected:
    void Fill(const Rect&, const Matrix&, Color color) override {
        // Uses the placement of the system's object, not that of the child that draws.
        if (source) source->Write(item, source->Place(), color);
    }
};

void ParticleSystem::Describe(ClassInfo<ParticleSystem>& c) {
    c.Base<Renderer>();
    c.Base<ParticleEmitter>();
    FIELDS(c, glows);
}

void ParticleSystem::OnCreated() {
    if (glows && !Material()) SetMaterial(Material::Named("additive"));
    if (!Canvas::RootOf(Object())) return;
    // An object has one graphic at most, so they get one of their own.
    Ref<SceneObject> child = Object().Find("particles");
    // A child that is already there is used again, so there is no second one.
    if (!child) child = SceneObject::Create("particles", &Object());
    onCanvas = child->GetOrAdd<CanvasParticles>();
    onCanvas->source = this;
    onCanvas->raycastTarget = false;
    onCanvas->SetMaterial(Material());
}

void ParticleSystem::OnEnabled() {
    Renderer::OnEnabled();
    if (plays) Play();
}

void ParticleSystem::OnDisabled() {
    Renderer::OnDisabled();
    // Leaving early this way raises no OnStopped.
    Clear();
    if (onCanvas) onCanvas->SetDirty();
}

void ParticleSystem::OnLateFrame() {
    if (!Advance(unscaled ? Clock::UnscaledDelta() : Clock::Delta())) return;
    if (!onCanvas) return Changed();
    // The material may have been changed since OnCreated, so the child's copy is kept in step.
    if (onCanvas->GetMaterial() != Material()) onCanvas->SetMaterial(Material());
    onCanvas->SetDirty();
}

void ParticleSystem::Build(DrawItem& item, const Matrix& placement) {
    // On a canvas the child draws them; here they would appear twice.
    if (!onCanvas) Write(item, placement, {});
}

void ParticleSystem::Ended() {
    OnStopped.Raise();
    if (onStopped.IsSet()) onStopped.Call(*this);
    // Last, so that listeners still find the object.
    if (destroysObject) Object().Destroy();
}

Ref<SceneObject> ShowEffect(std::string_view name, const Ref<SceneObject>& parent, Vector3 position) {
    // "sparkle" becomes "effects/sparkle" among the built-in layouts; "garden/leaves" is "leaves"
    // of the bundle "garden".
    const size_t slash = name.find('/');
    const Ref<Layout> layout = slash == name.npos
                                   ? AssetStore::GetBuiltIn<Layout>("effects/" + std::string(name))
                                   : AssetStore::Get<Layout>(name.substr(0, slash), name.substr(slash + 1));
    const Ref<SceneObject> effect = layout ? layout->Make(parent.Get()) : Ref<SceneObject>();
    if (!effect) return {};
    effect->SetPosition(position);
    if (parent && Canvas::RootOf(*parent)) effect->SetLocalScale(effect->LocalScale() * Sprite::PixelsPerUnit);
    return effect;
}

} // namespace engine
