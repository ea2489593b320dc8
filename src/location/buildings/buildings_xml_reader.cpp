#include "location/buildings/buildings_xml_reader.h"

#include "engine/assets/asset_store.h"
#include "engine/assets/text_asset.h"
#include "engine/formats/xml.h"

OrderedMap<int, Shared<Building>> BuildingsXMLReader::ReadConfig(std::string_view fileName) {
    OrderedMap<int, Shared<Building>> buildings;
    const auto list = engine::AssetStore::Get<engine::TextAsset>("settings", fileName);
    if (!list) {
        Log::Error("Problem loading Location XML");
        return buildings;
    }
    for (const engine::XmlElement& element : engine::XmlElement::Parse(list->Text()).FindAll("building")) {
        Shared<Building>& building = buildings[element.Int("sid")];
        if (!building) {
            building = MakeShared<Building>();
            building->buildingName = element.Get("name");
            building->saveId = element.Int("sid");
        }
        building->ReadXml(element);
    }
    return buildings;
}
