/*
 * Keeps the icons of one HUD in step with the running events and the offers. A refresh goes over
 * the event icons, the additional elements and the offers, and sorts last, when new objects are in
 * place. Views of events are kept by event id and cloned again only when their template's look
 * differs; offers are kept by their own id and removed once they are no longer available.
 */
#include "events/special_events/hud/special_event_icon_placements.h"

#include "core/game/game_controller.h"
#include "events/special_events/hud/special_event_hud_elements.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/bundles/references/asset_reference.h"
#include "shop/offers/offer_controllers.h"
#include "ui/animation/element_animation.h"

void UISpecialEventIconRoot::Describe(ClassInfo<UISpecialEventIconRoot>& c) {
    FIELDS(c, anchor, root, animation, needSort);
}

void UISpecialEventIconPlacements::Describe(ClassInfo<UISpecialEventIconPlacements>& c) {
    c.Base<Component>();
    FIELDS(c, hudId, placements);
}

void UISpecialEventIconPlacements::UpdateIcons() {
    // A HUD may be refreshed before there is a game or its events; then nothing is touched, the
    // offers included.
    if (!GameController::HasInstance() || !Game()->SpecialEvents()) return;
    for (const Ref<IconPart>& part : Game()->SpecialEvents()->GetParts<IconPart>()) UpdateIcon(part);
    for (const Ref<HUDAdditionalPart>& part : Game()->SpecialEvents()->GetParts<HUDAdditionalPart>())
        UpdateAdditionalHUDElement(part);
    UpdateOfferIcons();
    UpdateIconsOrder();
}

Ref<UISpecialEventIcon> UISpecialEventIconPlacements::GetIcon(std::string_view id) const {
    const auto icon = icons.find(std::string(id));
    return icon == icons.end() ? nullptr : icon->second;
}

// The pointer leads into `placements`, so it holds only as long as that vector isn't changed.
const UISpecialEventIconRoot* UISpecialEventIconPlacements::GetPlacement(UISpecialEventIconAnchor anchor) const {
    const auto area = std::ranges::find(placements, anchor, &UISpecialEventIconRoot::anchor);
    return area == placements.end() ? nullptr : &*area;
}

const UISpecialEventIconRoot* UISpecialEventIconPlacements::FindPlacement(UISpecialEventIconAnchor anchor,
                                                                          const std::string& name) {
    const UISpecialEventIconRoot* area = GetPlacement(anchor);
    // A refresh comes here again and again, so each name is complained of once. Events pass their
    // id here, offers the name of their prefab.
    if (!area && !std::ranges::count(misplaced, name)) {
        misplaced.push_back(name);
        Log::Error("Wrong placement for " + name + " on " + hudId + " HUD");
    }
    return area;
}

// ---- Events

template <class View, class Part>
Ref<View> UISpecialEventIconPlacements::UpdateView(Views<View>& views, const Part& part, const Ref<View>& source,
                                                   std::string View::*itsLook) {
    const std::string& eventId = part.EventItem->id;
    if (!source) {
        Log::Error(part.LogName() + " of " + eventId + " has no template");
        return {};
    }
    std::string& look = source.Get()->*itsLook;
    // Written into the template itself, so that the clone carries the same look and can be
    // compared with it at the next refresh. An id set in the template goes first.
    if (look.empty()) look = source->Object().Root().Name(); // the icon is known by its layout's name
    const UISpecialEventIconRoot* area = FindPlacement(part.GetAnchor(), eventId);
    // Checked before the old view is touched: without a place for the new look, the old one stays.
    if (!area) return {};
    Ref<View>& view = views[eventId];
    // If the view was made from "a" and the part still gives "a", it is returned as it is. If the
    // part now gives "b", the old object is destroyed and "b" is cloned into the area.
    if (view && view.Get()->*itsLook == look) return view;
    if (view) view->Object().Destroy();
    view = Clone(*source, area->root.Get());
    AssetReferenceUtils::LoadAssets(view->Object());
    return view;
}

void UISpecialEventIconPlacements::UpdateIcon(const Ref<IconPart>& part) {
    // An invisible part gets no new icon, but one made earlier is still fetched and refreshed,
    // since only so does it learn that it has to hide.
    const Ref<UISpecialEventIcon> icon =
        part->IsIconVisible(hudId) ? UpdateView(icons, *part, part->GetIconPrefab(), &UISpecialEventIcon::idIcon)
                                   : GetIcon(part->EventItem->id);
    if (icon) {
        if (icon->IsOf(part))
            icon->UpdateIcon();
        else
            icon->Init(part);
    }
}

void UISpecialEventIconPlacements::UpdateAdditionalHUDElement(const Ref<HUDAdditionalPart>& part) {
    // Unlike an icon, an element made earlier is left alone here; it hides through OnEventEnded.
    if (!part->IsPartAvailable(hudId)) return;
    const Ref<UISpecialEventHUDElement> element =
        UpdateView(additionalElements, *part, part->GetElementPrefab(), &UISpecialEventHUDElement::elementId);
    // Leaving here when it is already bound keeps the handlers below from being added at every
    // refresh.
    if (!element || element->IsOf(part)) return;
    part->OnEndEvent.Add(element.Get(), &UISpecialEventHUDElement::OnEventEnded);
    part->OnStartEvent.Add(element.Get(), &UISpecialEventHUDElement::OnEventStarted);
    element->Init(part);
}

// ---- Offers

void UISpecialEventIconPlacements::UpdateOfferIcons() {
    const Ref<IIconController> registry = Game()->IconController();
    if (!registry) return;
    const std::vector<Shared<IIconData>> available = registry->GetAvailableIcons();
    for (const Shared<IIconData>& offer : available) {
        // An id that is already held is skipped, even if its Instantiate gave no object, so that
        // isn't tried again while the offer lasts.
        if (!std::ranges::count(offer->Placements(), hudId) || offerIcons.contains(offer->Id())) continue;
        if (const auto* area = FindPlacement(offer->Anchor(), offer->PrefabName()))
            offerIcons[offer->Id()] = offer->Instantiate(area->root.Get());
    }
    for (auto icon = offerIcons.begin(); icon != offerIcons.end();) {
        const bool isThere =
            std::ranges::any_of(available, [&](const auto& offer) { return offer->Id() == icon->first; });
        // An entry may hold no object, hence the second test. Erasing gives the next iterator, as
        // the old one is no longer valid.
        if (!isThere && icon->second) icon->second->Destroy();
        icon = isThere ? std::next(icon) : offerIcons.erase(icon);
    }
}

// ---- Their order

void UISpecialEventIconPlacements::UpdateIconsOrder() const {
    for (const UISpecialEventIconRoot& area : placements) {
        if (!area.needSort) continue;
        std::vector<Ref<IIcon>> sorted = area.root->GetAllInChildren<IIcon>();
        // Highest priority first.
        std::ranges::stable_sort(sorted, std::greater(), [](const auto& icon) { return icon->Priority(); });
        // Going from the front, each move shifts only icons whose turn is still to come.
        // Priorities 1, 5, 3 become 5, 1, 3 and then 5, 3, 1; the last is already in place and
        // isn't moved.
        for (size_t place = 0; place < sorted.size(); ++place)
            if (SceneObject& icon = sorted[place]->Entity(); icon.SiblingIndex() != place) icon.SetSiblingIndex(place);
    }
}
