/*
 * Turns the XML list of buildings into objects keyed by save id. ReadConfig looks for the text
 * under the name that AbHelper makes, then under the plain one, and Read goes through its elements
 * one by one.
 */
#include "location/buildings/buildings_xml_reader.h"

#include "data/experiments/ab_helper.h"
#include "engine/assets/asset_store.h"
#include "engine/formats/xml.h"

OrderedMap<int, Shared<Building>> BuildingsXMLReader::ReadConfig(std::string_view fileName) {
    using engine::TextAsset;
    auto list = engine::AssetStore::Get<TextAsset>("settings", AbHelper::GetAbFormattedString(fileName));
    if (!list) list = engine::AssetStore::Get<TextAsset>("settings", fileName);
    if (list) return Read(list->Text());
    Log::Error("Problem loading Location XML");
    return {};
}

OrderedMap<int, Shared<Building>> BuildingsXMLReader::Read(std::string_view xml) {
    OrderedMap<int, Shared<Building>> buildings;
    OrderedMap<std::string, Shared<Building>> byName;
    for (const engine::XmlElement& element : engine::XmlElement::Parse(xml).FindAll("building"))
        engine::Guard(nullptr, [&] {
            const std::string name(element.Get("name"));
            // A second element of the same name adds to the building that is there already. This
            // return leaves just the lambda, not the loop.
            if (byName.contains(name)) return byName[name]->ReadXml(element);
            const auto building = MakeShared<Building>();
            building->buildingName = name;
            building->saveId = element.Int("sid");
            if (buildings.contains(building->saveId)) element.Fail("another building has the sid of " + name);
            building->ReadXml(element);
            // Without a default skin it enters neither map, so it isn't returned.
            if (building->defaultSkin) byName[name] = buildings[building->saveId] = building;
        });
    return buildings;
}
