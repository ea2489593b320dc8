#include "location/buildings/buildings_xml_reader.h"

#include "engine/assets/asset_store.h"
#include "engine/assets/text_asset.h"
#include "engine/formats/xml.h"

void BuildingsXMLReader::ReadConfig(std::string_view fileName, OrderedMap<std::string, Shared<Building>>& byName,
                                    OrderedMap<int, Shared<Building>>& bySaveId) {
    byName.clear();
    bySaveId.clear();
    const auto list = engine::AssetStore::Get<engine::TextAsset>("settings", fileName);
    if (!list) return Log::Error("Problem loading Location XML");
    for (const engine::XmlElement& element : engine::XmlElement::Parse(list->Text()).FindAll("building")) {
        const std::string name(element.Get("name"));
        Shared<Building>& building = byName[name];
        if (!building) {
            building = MakeShared<Building>();
            building->buildingName = name;
            building->saveId = element.Int("sid");
            bySaveId[building->saveId] = building;
        }
        building->ReadXml(element);
    }
}
