#pragma once
#include "engine/scene/layout.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/parts/icon_parts.h"

// The icon of an offer, described: each HUD that it names makes one.
struct IIconData {
    virtual ~IIconData() = default;
    virtual const std::string& Id() const = 0;
    virtual const std::vector<std::string>& Placements() const = 0; // ids of HUDs
    virtual UISpecialEventIconAnchor Anchor() const = 0;
    virtual Ref<SceneObject> Instantiate(SceneObject* parent) = 0;
    virtual std::string PrefabName() const = 0; // for the log
};

// The icons of the offers that there are. Whoever changes them asks the HUD to look (HUDManager::UpdateIcons).
class IIconController {
public:
    virtual ~IIconController() = default;
    virtual void AddIcon(Shared<IIconData> icon) = 0; // in the place of one with its id
    virtual void RemoveIcon(const std::string& id) = 0;
    virtual bool HasIcon(const std::string& id) const = 0;
    virtual std::vector<Shared<IIconData>> GetAvailableIcons() const = 0;
};
class IconController : public Watched, public IIconController {
public:
    void AddIcon(Shared<IIconData> icon) override { icons[icon->Id()] = icon; }
    void RemoveIcon(const std::string& id) override { icons.erase(id); }
    bool HasIcon(const std::string& id) const override { return icons.contains(id); }
    std::vector<Shared<IIconData>> GetAvailableIcons() const override {
        std::vector<Shared<IIconData>> available;
        for (const auto& [id, icon] : icons) available.push_back(icon);
        return available;
    }

private:
    OrderedMap<std::string, Shared<IIconData>> icons;
};

// An offer's icon over the garden; TData is what it shows.
template <class TData> class Icon : public Component, public IIcon {
public:
    using DataType = TData;
    SceneObject& Entity() const override { return Object(); }
    int Priority() const override { return data.iconPriority; }
    virtual void Initialize(const TData& value) { data = value; }

protected:
    TData data;
};

template <class TData> class IconData : public IIconData {
public:
    IconData(const SceneObject* mould, TData data, std::string id, UISpecialEventIconAnchor anchor,
             std::vector<std::string> placements)
        : mould(mould), data(std::move(data)), id(std::move(id)), anchor(anchor), placements(std::move(placements)) {}
    const std::string& Id() const override { return id; }
    const std::vector<std::string>& Placements() const override { return placements; }
    UISpecialEventIconAnchor Anchor() const override { return anchor; }
    std::string PrefabName() const override { return mould ? mould->Name() : std::string(); }
    Ref<SceneObject> Instantiate(SceneObject* parent) override {
        const Ref<SceneObject> made = Clone(*mould, parent);
        if (const Ref<Icon<TData>> icon = made->template Get<Icon<TData>>()) icon->Initialize(data);
        return made;
    }

private:
    const SceneObject* mould;
    TData data;
    std::string id;
    UISpecialEventIconAnchor anchor;
    std::vector<std::string> placements;
};

// Puts an icon there, or takes it away, and lets the HUD look.
void ShowOfferIcon(IIconController& icons, Shared<IIconData> icon);
void HideOfferIcon(IIconController& icons, const std::string& id);
