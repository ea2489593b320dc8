/*
 * Draws a building as a set of pictures and small layouts, and swaps what differs when its skin
 * changes. UpdateSkin notes the new skin, Redraw plans its pieces and has their pictures prepared,
 * and then Show keeps what both looks share, makes the rest and removes what is left over. The
 * list of pieces records what stands now; what an earlier change still has under way is ended
 * before the next begins. A counter lets a later request overrule one that is still waiting. Icons
 * and scaffold follow the building's state on a path of their own.
 */
#include "location/buildings/drawn_building.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "data/language/language.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/tween.h"
#include "engine/assets/asset_store.h"
#include "engine/assets/pictures.h"
#include "engine/draw/renderer.h"
#include "engine/physics/collider.h"
#include "location/buildings/building.h"
#include "location/buildings/building_interact.h"
#include "location/changes/building_change.h"
#include "location/environment/day_controller.h"
#include "location/icons/scene_icons.h"
#include "location/location_controller.h"

using engine::Sprite;
using engine::SpriteRenderer;

namespace {

template <class T> Ref<T> GardenAsset(const std::string& name) {
    return engine::AssetStore::Get<T>("gardenscene", name);
}

// An empty text gives no parts, but empty parts between separators are kept: "a||b" gives "a", ""
// and "b". So the position of a part still tells which spot it is for.
std::vector<std::string> PartsOf(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (size_t start = 0; !text.empty() && start <= text.size();) {
        const size_t end = std::min(text.find(separator, start), text.size());
        parts.emplace_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

// Splits "name*0.5" or "name@1,2" into the name and its numbers.
std::string TakeNumbers(const std::string& text, char sign, float* numbers) {
    // Without the sign the whole text is the name, and the numbers keep the defaults that the
    // caller put in.
    const size_t at = text.find(sign);
    if (at != text.npos) engine::ParseNumbers(std::string_view(text).substr(at + 1), numbers);
    return text.substr(0, at);
}

Ref<SpriteRenderer> AddPicture(SceneObject& parent, const std::string& name, int order) {
    const auto picture = SceneObject::Create(name, &parent)->Add<SpriteRenderer>();
    picture->SetSprite(GardenAsset<Sprite>(name));
    picture->SetSortingOrder(order);
    return picture;
}

} // namespace

void DrawnBuilding::Describe(ClassInfo<DrawnBuilding>& c) {
    c.Base<BuildingScenelet>();
    FIELDS(c, order, spots, change, clip, scaffold, follower);
}

// Redraw may have added this object as a listener, and a language switch must not reach a view
// that is gone.
void DrawnBuilding::OnDestroyed() { Language::OnSuccessSwitch().RemoveAll(this); }

// ---- What a skin is made of

bool DrawnBuilding::Piece::IsLike(const Piece& other) const {
    // The layer isn't compared: a picture that only moves up or down among the others counts as
    // the same, and Show just sorts it anew.
    return name == other.name && spot == other.spot && alpha == other.alpha && scale == other.scale && at == other.at;
}

// Replaces the first pair of braces. With the word "_red" for the building "works",
// "house_tower{works}" becomes "house_tower_red". For a language the braces simply vanish if there
// is no picture of that name, and an unknown building leaves nothing in their place either.
std::string DrawnBuilding::WithWords(std::string name) const {
    const size_t open = name.find('{'), close = name.find('}');
    if (open == name.npos || close == name.npos) return name;
    const std::string key = name.substr(open + 1, close - open - 1);
    std::string word;
    if (key == "language")
        word = GardenAsset<Sprite>(name.substr(0, open) + "_" + NameOf(Language::CurrentLanguage()))
                   ? "_" + NameOf(Language::CurrentLanguage())
                   : "";
    else if (const Shared<Building> other = Game()->Locations()->GetBuildingByName(key))
        word = other->GetCurrentBuildingSkin()->word;
    return name.replace(open, close - open + 1, word);
}

std::vector<DrawnBuilding::Piece> DrawnBuilding::Plan(const BuildingSkinOption& skin) const {
    std::vector<Piece> plan;
    const std::vector<std::string> bySpot = PartsOf(skin.gameworldSprite, '|');
    // The loop runs once even if no spots are named, for the object itself. With three spots and
    // "a|b" the first shows a, and the second and third show b, since the index stops at the last
    // part.
    for (size_t spot = 0; spot < std::max<size_t>(spots.size(), 1); ++spot) {
        int layer = 0;
        for (const std::string& text : PartsOf(bySpot.empty() ? "" : bySpot[std::min(spot, bySpot.size() - 1)], ';')) {
            float numbers[4] = {1, 1};
            const std::string name = WithWords(TakeNumbers(text, '*', numbers));
            plan.push_back({name, false, spot, layer++, numbers[0], numbers[1], {}, {}});
        }
        for (const std::string& text : PartsOf(skin.extras, ';')) {
            float at[4] = {};
            const std::string name = "moves/" + TakeNumbers(text, '@', at);
            // The layouts share one layer, the one after the last picture: with two pictures at 0
            // and 1 they get 2. They are planned anew for each spot.
            plan.push_back({name, true, spot, layer, 1, 1, {at[0], at[1]}, {}});
        }
    }
    return plan;
}

std::vector<std::string> DrawnBuilding::PiecesOf(const BuildingSkinOption& skin) const {
    std::vector<std::string> names;
    for (const Piece& piece : Plan(skin)) names.push_back(piece.name);
    return names;
}

// ---- Changing

void DrawnBuilding::UpdateSkin(const std::string& skinName, BuildingTransitionType transition, const std::string&) {
    // This stands before the early returns, so that icon and scaffold follow the state even when
    // the skin stays as it is.
    OnStateChanged();
    // What a quest builds is seen when it is done.
    if (!building || (building->InBuilding() && !currentSkin.empty())) return;
    // The name is stored here, before anything is drawn, because Redraw looks up the skin by it.
    // The same skin again goes on only for FreeCustomization, where Show can play "keep" on what
    // already stands.
    const bool isOther = std::exchange(currentSkin, skinName) != skinName;
    if (!isOther && transition != BuildingTransitionType::FreeCustomization) return;
    skins = {{skinName, &Object(), {}}};
    Redraw(transition);
    if (follower) {
        const Shared<BuildingSkinOption> skin = building->FindSkin(skinName);
        // A skin with neither pictures nor layouts shows itself only through the follower, so its
        // change is played there. Otherwise the follower gets an empty name and uses the change of
        // its own skin.
        const bool isOnlyWord = skin && skin->gameworldSprite.empty() && skin->extras.empty();
        follower->Redraw(transition, isOnlyWord ? skin->change : "");
    }
    if (isOther) OnSkinChanged.Raise(skinName);
}

void DrawnBuilding::Redraw(BuildingTransitionType transition, const std::string& way) {
    const Shared<BuildingSkinOption> skin = building ? building->FindSkin(currentSkin) : nullptr;
    if (!skin) return;
    if (skin->gameworldSprite.find("{language}") != std::string::npos)
        Language::OnSuccessSwitch().Add(this, &DrawnBuilding::OnLanguageSwitch);
    const std::vector<Piece> wanted = Plan(*skin);
    engine::Pictures soon;
    for (const Piece& piece : wanted)
        if (!piece.isLayout) soon.Add(GardenAsset<Sprite>(piece.name));
    if (transition != BuildingTransitionType::None && !scaffold.empty())
        soon.Add(GardenAsset<Sprite>(scaffold + "_cloth"));
    // From here until the pictures are there the old pieces stay in place, and
    // SetBuildingProgressActiveState keeps the cloth up.
    isReady = false;
    // Each call takes a number. If a second Redraw starts while the first still waits, requests is
    // 2, and the callback that holds 1 returns without showing anything or setting isReady. The
    // change is the one passed in, else the skin's, else the view's.
    soon.Prepare({this, [this, wanted, skin, transition, way, request = ++requests] {
                      if (request != requests) return;
                      isReady = true;
                      Show(wanted, !way.empty() ? way : skin->change.empty() ? change : skin->change, transition);
                  }});
}

void DrawnBuilding::Show(std::vector<Piece> wanted, const std::string& changeName, BuildingTransitionType transition) {
    // What the last change still has under way ends at once, so that two changes never work on the
    // same pieces. The list is emptied before its objects are removed, and an entry may have
    // finished fading and be gone already.
    if (changing) changing->Finish();
    for (const Ref<SceneObject>& old : std::exchange(leaving, {}))
        if (old) Remove(old, 0, 0);

    std::vector<Ref<SceneObject>> coming;
    for (Piece& piece : wanted) {
        const auto same = std::ranges::find_if(pieces, [&](const Piece& old) { return old.IsLike(piece); });
        if (same == pieces.end()) {
            Make(piece);
            coming.push_back(piece.object);
            continue;
        }
        piece.object = same->object;
        if (!piece.isLayout) piece.object->Get<SpriteRenderer>()->SetSortingOrder(OrderOf(piece.spot) + piece.layer);
        // Taking a match out of the list keeps two equal wanted pieces from claiming the same
        // object, and leaves in it just what nobody wants any more.
        pieces.erase(same);
    }
    const std::vector<Piece> going = std::exchange(pieces, std::move(wanted));

    if (transition != BuildingTransitionType::None) {
        // If a FreeCustomization brings nothing new, the pieces that stay are handed over as if
        // they were coming, so that the player still sees an answer. After that a preview comes
        // first, then the end of a build, and only then the change of the skin.
        const bool isKept = transition == BuildingTransitionType::FreeCustomization && coming.empty();
        const bool isTried = transition == BuildingTransitionType::PreviewCustomization;
        if (isKept)
            for (const Piece& piece : pieces) coming.push_back(piece.object);
        const std::string name = isKept ? "keep" : isTried ? "try" : buildsLook ? "unveil" : changeName;
        if (const auto layout = GardenAsset<engine::Layout>("changes/" + name))
            changing = layout->Make(&Object())->Get<BuildingChange>();
    }
    for (const Piece& piece : going) {
        if (changing)
            Remove(piece.object, changing->leaveDelay, changing->leaveSeconds);
        else
            Remove(piece.object, 0, 0);
    }
    // Played last, because Bounds measures the pieces, which by now are those of the new look.
    if (changing) changing->Play({coming, Bounds(), OrderOf(0) + 8, scaffold, currentSkin});
}

SceneObject& DrawnBuilding::SpotObject(size_t index) {
    if (spots.empty()) return Object();
    // An object for a spot is made at its first use and then kept, so the pieces of later skins
    // find it with its place and scale. With no spots the pieces lie on the building's own object.
    spotObjects.resize(spots.size());
    if (!spotObjects[index]) {
        spotObjects[index] = SceneObject::Create("spot_" + std::to_string(index + 1), &Object());
        spotObjects[index]->SetLocalPosition(spots[index].at);
        spotObjects[index]->SetLocalScale({spots[index].scale, spots[index].scale, 1});
    }
    return *spotObjects[index];
}

void DrawnBuilding::Make(Piece& piece) {
    SceneObject& spot = SpotObject(piece.spot);
    const int itsOrder = OrderOf(piece.spot) + piece.layer;
    if (piece.isLayout) {
        piece.object = SceneObject::Create(piece.name.substr(piece.name.find('/') + 1), &spot);
        piece.object->SetLocalPosition(piece.at);
        if (const auto layout = GardenAsset<engine::Layout>(piece.name)) layout->Make(piece.object.Get());
        // Its orders count from the building's, but for what lies on the ground or flies above everything.
        for (const auto& part : piece.object->GetAllInChildren<engine::Renderer>(true))
            if (std::abs(part->SortingOrder()) < 100) part->SetSortingOrder(itsOrder + part->SortingOrder());
        return;
    }
    const Ref<SpriteRenderer> picture = AddPicture(spot, piece.name, itsOrder);
    piece.object = &picture->Object();
    picture->SetColor(Color().WithAlpha(piece.alpha));
    piece.object->SetLocalScale({piece.scale, piece.scale, 1});
    // One touchable shape for each spot is enough, so it goes on the lowest picture, and only
    // where the view has a BuildingInteract.
    if (piece.layer == 0 && Get<BuildingInteract>()) piece.object->Add<engine::PolygonCollider2D>();
    // A picture that shines by itself gets a fade group that ignores its parents. For others the
    // light is a second picture, one order higher and a child of the first, so it goes when that
    // one is destroyed.
    if (DayController::Shines(picture->Sprite()))
        piece.object->Add<engine::FadeGroup>()->SetIgnoresParents(true);
    else if (const std::string light = piece.name + "_light"; GardenAsset<Sprite>(light))
        AddPicture(*piece.object, light, itsOrder + 1)->Object().Add<LightElement>();
    if (clip) {
        const auto player = piece.object->Add<engine::ClipPlayer>();
        player->clips = {clip};
        player->start = clip->Name();
        player->startsAnywhere = true;
        player->Play();
    }
}

// Works in two steps: with a time it starts a fade, whose end calls it again with zeros, and with
// zeros it destroys the object.
void DrawnBuilding::Remove(const Ref<SceneObject>& object, float after, float seconds) {
    if (after + seconds > 0) {
        // Listed so that the next Show can cut the fade short. One order lower, an old picture at
        // 12 goes to 11 and lies behind a new one that takes its layer.
        leaving.push_back(object);
        if (const auto picture = object->Get<SpriteRenderer>()) picture->SetSortingOrder(picture->SortingOrder() - 1);
        engine::Tween::Fade(object->GetOrAdd<engine::FadeGroup>(), 0, seconds)
            .Delay(after)
            .Ease(engine::Ease::InQuad)
            .Then(this, [this, object] { Remove(object, 0, 0); });
        return;
    }
    // A page that nothing else draws gives its memory back.
    engine::Pictures gone;
    // The pictures are noted before Destroy, while the object can still tell what it draws. They
    // are let go half a second later, and by then something else may be using them.
    gone.AddShownBy(*object);
    object->Destroy();
    CallLater(0.5, [gone]() mutable { gone.ReleaseUnused(); });
}

void DrawnBuilding::Unload() {
    // Counting up turns away a Redraw that is still waiting, which would otherwise bring pieces
    // back. Its callback then no longer sets isReady, so that is done here.
    ++requests;
    isReady = true;
    currentSkin.clear();
    Show({}, {}, BuildingTransitionType::None);
}

// ---- While it is built

void DrawnBuilding::SetBuildingProgressActiveState(bool on) {
    // Switching on works at once, switching off only when no new look is awaited. After the wait
    // the value is read afresh from the building, as another build may have begun meanwhile.
    if (on || isReady) {
        buildsLook = on;
        return OnStateChanged();
    }
    // The cloth stays until the new look is behind it.
    const auto isThere = [self = Ref(this)] { return !self || self->isReady; };
    InvokeHelper::Invoke({this, [this] { SetBuildingProgressActiveState(building && building->buildInProgress); }},
                         Until(isThere));
}

void DrawnBuilding::OnStateChanged() {
    const bool inQuest = building && building->InBuilding();
    if (const auto& icons = UIBuildingIconsContainer::Current(); icons && building) {
        if (!inQuest)
            icons->RemoveBuildingIcon(building);
        else
            icons->AddBuildingIcon(building, State() == BuildingState::Building ? BuildingIconType::BuildingState
                                                                                : BuildingIconType::WaitingForButton);
    }
    const bool isCovered = (buildsLook || inQuest) && !scaffold.empty();
    // The scaffold's object is itself the record of whether it stands, so this can be called as
    // often as needed and does nothing if nothing changed.
    if (isCovered == bool(buildingInProgressView)) return;
    if (!isCovered) return Remove(std::exchange(buildingInProgressView, nullptr), 0, 0);
    buildingInProgressView = SceneObject::Create("scaffold", &Object());
    for (const char* part : {"_cloth", "_poles"}) AddPicture(*buildingInProgressView, scaffold + part, OrderOf(0) + 8);
    engine::Tween::Scale(buildingInProgressView, 1, 0.5f).From(Vector3(1, 0.1f, 1)).Ease(engine::Ease::OutBack);
}

// ---- Places

// Without the empty room round what is drawn: a chapel's panes are a picture as large as the chapel.
static Rect Drawn(const engine::Sprite& sprite) {
    // The inked area is in pixels and the bounds are in units. At 100 pixels to a unit, ink that
    // begins 50 pixels in would begin half a unit from the edge.
    const Rect whole = sprite.Bounds(), inked = sprite.Art().inked;
    constexpr float Unit = engine::Sprite::PixelsPerUnit;
    return {whole.x + inked.x / Unit, whole.y + inked.y / Unit, inked.width / Unit, inked.height / Unit};
}

Rect DrawnBuilding::Bounds() const {
    std::optional<Rect> all;
    for (const Piece& piece : pieces) {
        const auto picture = piece.isLayout ? nullptr : piece.object->Get<SpriteRenderer>();
        if (!picture || !picture->Sprite()) continue;
        // As it stands when it is at rest.
        const engine::Matrix& place = piece.object->Parent()->WorldPlacement();
        const Rect own = Drawn(*picture->Sprite());
        Vector3 low = place.Point({own.x, own.y}), high = place.Point({own.Right(), own.Top()});
        if (all) {
            // Grows the area to hold both: 0 to 2 and 1 to 5 give 0 to 5.
            low = {std::min(low.x, all->x), std::min(low.y, all->y)};
            high = {std::max(high.x, all->Right()), std::max(high.y, all->Top())};
        }
        all = Rect{low.x, low.y, high.x - low.x, high.y - low.y};
    }
    // With no picture of its own the view takes the follower's area, and without a follower a
    // square of 0.8 that stands centred on its foot.
    if (all) return *all;
    if (follower) return follower->Bounds();
    const Vector3 foot = Object().Position();
    return {foot.x - 0.4f, foot.y, 0.8f, 0.8f};
}

Vector3 DrawnBuilding::TimedBuildButtonPosition() const {
    if (Get<BuildingRewardPointContainer>()) return BuildingScenelet::TimedBuildButtonPosition();
    const Rect area = Bounds();
    // A little above the middle: an area from 2 with height 4 puts the button at 4.2.
    return {area.Center().x, area.y + area.height * 0.55f};
}
