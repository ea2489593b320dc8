#pragma once
#include "hidden_object/data/scene_config.h"

// A painter's layouts as they come to the project: text files that list every picture of a room with its place in
// pixels, below the folder of --assets. Read by their lines; they are no programs to us.
namespace QZ::LuaConverter {

struct Pixels {
    int x = 0, y = 0;
};

// One picture. Its y runs downwards.
struct HoItemConfiguration {
    std::string name;
    int order = 0;
    Pixels position, rectScale, hotSpot;
    std::string ToString() const;
};

struct FileLuaData {
    std::string path; // of its pictures, such as "005_Kitchen/Kitchen_1"
    std::vector<HoItemConfiguration> hoList;
};

struct DataFromLua {
    std::string bgPath;                              // "005_Kitchen"
    std::vector<FileLuaData> positionConfigFileData; // by layout
};

namespace LuaScriptConverter {
std::string Path(bool garbage = false); // "DIR/HO_LUA/Word/"
// The layouts of a folder there, "Scene_5/". Throws, with file and line, what can't be read.
DataFromLua Load(const std::string& filePath);
DataFromLua LoadGarbage(const std::string& filePath);
FileLuaData LoadInteractives(const std::string& fileFolderPath); // empty when there is no such file
// Points the files' first lines to the room's folders.
void WriteSceneArtPathToLUA(int levelId, const std::string& folderName);
void WriteGarbageSceneArtPathToLUA(int levelId, const std::string& folderName);

using Lines = std::vector<std::string>;
FileLuaData ConvertData(const Lines& lines, const std::string& file = "the layout");
std::string GetBGPath(const Lines& lines);
std::optional<HoItemConfiguration> GetBackground(const Lines& lines);
} // namespace LuaScriptConverter

// What a configuration takes its things from.
struct ISceneConfigParser {
    virtual ~ISceneConfigParser() = default;
    virtual std::string GetBGScenelet() const = 0; // the painting behind everything: its file below Art/
    virtual Vector3 ConvertToWorldPosition(Pixels position, bool scale) const = 0;
    virtual std::vector<HOItemConfigNoSprite> GetItemsConfigArray() const = 0;
    virtual std::vector<std::string> GetItemNames() const = 0;
    virtual std::vector<InteractiveObjectConfigNoSprite> GetInteractiveObjects() const = 0;
};

// Pictures whose names are equal but for "_", case and the marks of shadows and overlays belong to one thing.
class HOSceneConfigParser : public ISceneConfigParser {
public:
    HOSceneConfigParser(DataFromLua data, FileLuaData interactivesData, float worldHeight = 10)
        : data(std::move(data)), interactives(std::move(interactivesData)), worldHeight(worldHeight) {}

    std::string GetBGScenelet() const override { return "HO/" + data.bgPath + "/BG"; }
    Vector3 ConvertToWorldPosition(Pixels position, bool scale) const override;
    std::vector<std::string> GetItemNames() const override;
    std::vector<HOItemConfigNoSprite> GetItemsConfigArray() const override;
    std::vector<std::string> GetInteractableItemNames() const; // one for each thing, open or closed
    std::vector<InteractiveObjectConfigNoSprite> GetInteractiveObjects() const override;

    using Records = std::vector<const HoItemConfiguration*>;
    Records GetItemImages(const std::string& itemName, int index) const;
    PositionConfigNoSprite CreateItemConfig(const Records& records, const std::string& path) const;
    InteractiveObjectConfigNoSprite CreateInteractableItemConfig(const Records& records, const std::string& path) const;

    static std::string GetCutName(std::string fullName); // without those marks
    static bool IsOverlay(std::string_view name) { return name.starts_with("L_") || name.ends_with("_ol"); }
    static bool IsShadow(std::string_view name) { return name.ends_with("_sh"); }
    static bool IsInteractable(std::string_view name) {
        return name.starts_with("int_") || name.find("_int_") != name.npos;
    }

private:
    ImageConfigNoSprite Image(const HoItemConfiguration& record, const std::string& path, bool tellsMissing) const;
    DataFromLua data;
    FileLuaData interactives;
    float worldHeight; // of the view that 1080 pixels fill
};

} // namespace QZ::LuaConverter
