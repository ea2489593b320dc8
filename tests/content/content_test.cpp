/*
 * Checks that the game's content fits together: a text, sound, scene, asset, clip or operation
 * that some file names must exist. The fixture walks the source folders, reads each file by its
 * kind and goes through the resulting objects field by field, using their class descriptions. What
 * is missing gathers in a set, which a test then turns into failures. The current file and
 * component are kept as shared state that the deeper checks rely on. Other tests use the same
 * walk, or the loaded settings, for rules about windows, pictures, presents, events and the
 * calendar.
 */
#include "core/audio/audio_resources.h"
#include "devtools/authoring/workshop.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/figure.h"
#include "engine/sound/sound_clip.h"
#include "engine/text/unicode.h"
#include "events/special_events/parts/icon_parts.h"
#include "events/special_events/parts/window_parts.h"
#include "events/special_events/special_event_settings.h"
#include "server/content.h"
#include "server/fair/calendar.h"
#include "story/scenarios/action_manager.h"
#include "support/started_game.h"

#include <regex>
#include <set>

namespace fs = std::filesystem;
using namespace engine;

namespace {

// The game passes over much that is missing without a word. This reads all content and names it.
struct Content : StartedGame {
    // The base starts the game first, so its language settings are there when the sheet titles are
    // taken from them.
    Content() : StartedGame("settled") {
        for (const auto& bundle : fs::directory_iterator(SOURCE_DIR "/content"))
            if (bundle.is_directory()) bundles.push_back(bundle.path().filename());
        sheets = Language::Settings()->sheetTitles;
    }

    // Calls visit(bundle, path, its text) for each file that people have written.
    template <class F> void EachFile(F visit) {
        for (const std::string& bundle : bundles) {
            // A visitor may ask the store for assets of this bundle, so it is opened before its
            // first file is visited. Paths are relative to the bundle's folder:
            // base_ui/windows/Shop.xml arrives as windows/Shop.xml, while the longer form goes
            // into where.
            AssetStore::Open(bundle);
            const fs::path folder = fs::path(SOURCE_DIR "/content") / bundle;
            for (const auto& entry : fs::recursive_directory_iterator(folder)) {
                if (!entry.is_regular_file()) continue;
                const fs::path path = entry.path().lexically_relative(folder);
                where = bundle + "/" + path.string();
                visit(bundle, path, *Files::Read(entry.path()));
            }
        }
    }
    // A mistake that a file repeats is told once, because this is a set. The place is whatever
    // EachFile set last, and empty when Read is called without it.
    void Report(const std::string& what) { problems.insert(where + ": " + what); }

    // For the time of one file the global findAsset is replaced by one that asks the old one and
    // reports what it didn't find. So names are checked in the midst of ordinary reading, without
    // a parser of their own.
    void Read(const std::string& bundle, const fs::path& path, const std::string& text) {
        const auto read = findAsset;
        findAsset = [&](const Class* wanted, std::string_view name) {
            Asset* found = read(wanted, name);
            // Names without a slash pass in silence here. Texts, sounds and scenes are told apart
            // later, in CheckValue.
            if (!found && name.find('/') != name.npos) Report("there is no " + std::string(name));
            return found;
        };
        const std::string kind = path.extension();
        if (kind == ".xml" && text.find("<layout") != text.npos) {
            if (const auto layout = Layout::Read(text, where)) CheckObject(layout->Content(), IsWindow(*layout));
        } else if (kind == ".clip") {
            // The result is dropped: here it only matters which assets are asked for through
            // findAsset during the reading.
            AnimationClip::Read(text, where);
        } else if (kind == ".animator") {
            AnimatorStates::Read(text, where);
        } else if (kind == ".figure") {
            // Takes only records whose first key is the class. In {"class": "X"} the word is found
            // at 1 and the first colon at 8; without the word, find gives npos, which is less than
            // nothing.
            FigureData::Read(text, where);
        } else if (kind == ".json" && text.find("\"class\"") < text.find(':')) {
            // The cast to void* yields the address of the whole object, which has to go with the
            // class found at run time and not with the base it is held by.
            if (const auto asset = AssetStore::Get<Asset>(bundle, path.string()))
                if (const Class* itsClass = Classes::Of(*asset)) CheckRecord(*itsClass, dynamic_cast<void*>(&*asset));
        }
        // The replacement refers to locals of this call, so it must not outlive it.
        findAsset = read;
    }
    static bool IsWindow(const Layout& layout) { return layout.Template() && layout.Template()->Get<BaseDialog>(); }

    // Whether the layout is a window is decided once at its root and handed down unchanged, while
    // owner and isWhole are set anew for each component before its fields are looked at.
    void CheckObject(const SceneObject& object, bool inWindow) {
        for (Component* component : object.Components()) {
            owner = component;
            isWhole = inWindow;
            CheckRecord(component->GetClass(), dynamic_cast<void*>(component));
            // An empty start is allowed. Otherwise the player must have a clip of that name, which
            // is more than that its clip files exist.
            const auto* player = dynamic_cast<ClipPlayer*>(component);
            if (player && !player->start.empty() && !player->Has(player->start))
                Report("there is no clip " + player->start);
            if (player)
                for (const Ref<AnimationClip>& clip : player->clips)
                    if (clip) CheckSounds(*clip);
        }
        // Records read from JSON belong to no component. With a stale owner, CheckWire would judge
        // their wires by the last component of some earlier layout.
        owner = nullptr;
        for (size_t i = 0; i < object.ChildCount(); ++i) CheckObject(object.Child(i), inWindow);
    }

    // What a clip plays by name is looked for in a list, and silent when that forgot it.
    void CheckSounds(const AnimationClip& clip) {
        const auto sounds = AssetStore::Get<AudioResources>("audioresources", "AudioResources");
        for (const AnimationCall& c : clip.calls) {
            // TakeUntil shortens the view it is given: from "PlaySound(Chime)" the first call
            // takes "PlaySound" and the second "Chime". The order of the two conditions therefore
            // matters.
            std::string_view name = c.call.Text();
            if (TakeUntil(name, '(') == "PlaySound" && !sounds->GetClipByName(TakeUntil(name, ')')))
                Report(std::string(clip.Name()) + " plays a sound that AudioResources doesn't list");
        }
    }

    void CheckRecord(const Class& itsClass, void* whole) {
        // A wire is judged by the operations it calls, not by its fields, so it is printed and
        // read again as a plain Wire, whichever of the wire classes it was.
        if (IsWire(itsClass)) return CheckWire(Wire(itsClass.print(whole)));
        // A record's sheetTitle holds for its own texts and for lists of them. Records inside it
        // start again with no sheet.
        std::string sheet;
        if (const Class::Found title = itsClass.FindField(whole, "sheetTitle"))
            sheet = PrintValue(*title.field->type, FieldValue(*title.field, title.part).Data());
        itsClass.ForEachField(whole, [&](const Field& field, void* part) {
            // Fields with a getter are passed over. Names are put in lower case, since NamesSound
            // and NamesScene compare them that way.
            if (!field.get) CheckValue(*field.type, FieldValue(field, part).Data(), ToLower(field.name), sheet);
        });
    }

    // What a text means is told by the name of its field.
    void CheckValue(const Type& type, void* value, const std::string& field, const std::string& sheet) {
        // Goes down through records, lists and shared objects until it comes to a text. The items
        // of a list keep the name of the list's field, for that is what tells their meaning.
        if (type.kind == Kind::Record) CheckRecord(type.record(), value);
        if (type.kind == Kind::List)
            for (size_t i = 0; i < type.count(value); ++i) CheckValue(*type.item, type.at(value, i), field, sheet);
        // What is held this way may be of a derived class, so the class is looked up from the
        // object itself. Null pointers and classes that aren't registered are skipped.
        if (type.kind == Kind::Shared && !type.item && type.inside(value))
            if (const Class* itsClass = Classes::Find(type.insideType(value)))
                CheckRecord(*itsClass, type.insideWhole(value));
        if (type.kind != Kind::Text) return;
        const std::string& text = *static_cast<std::string*>(value);
        // An empty text names nothing, so it can't name something missing.
        if (text.empty()) return;
        // A text that depends on a number has no plain key: "Coins" may exist just as "Coins.pf0",
        // "Coins.pf1" and so on.
        if (field.ends_with("textkey") && !HasText(text, sheet) && !HasText(text + ".pf0", sheet))
            Report("there is no text " + text);
        if (NamesSound(field) && !HasSound(text)) Report("there is no sound " + text);
        if (NamesScene(field) && !ActionManager::GetStageNode(text)) Report("there is no scene " + text);
    }
    bool HasText(const std::string& key, const std::string& sheet) const {
        // A given sheet is binding: the same key in another sheet doesn't count. Without one, any
        // sheet will do.
        if (!sheet.empty()) return Language::Has(key, sheet);
        return std::ranges::any_of(sheets, [&](const std::string& each) { return Language::Has(key, each); });
    }
    static bool NamesSound(std::string_view field) {
        // Makes lists and single names alike: "clicksounds" becomes "clicksound", which ends in
        // "sound".
        if (field.ends_with('s')) field.remove_suffix(1);
        return field.ends_with("sound") || field.ends_with("soundname") || field == "customclipname";
    }
    static bool NamesScene(std::string_view field) {
        return field.ends_with("questidtostart") || field == "questidbeforeend" || field == "firstscene";
    }
    static bool HasSound(const std::string& name) {
        if (name == "click" || name == "close" || name == "tick") return true; // as controls name theirs
        return AssetStore::Get<SoundClip>("audioresources", name) || AssetStore::GetBuiltIn<SoundClip>(name);
    }

    static bool IsWire(const Class& itsClass) {
        // The name from typeid differs between compilers but contains the class name, so a search
        // within it finds the ControlEvent classes.
        return itsClass.Id() == typeid(Wire) || std::strstr(itsClass.Id().name(), "ControlEvent");
    }
    // A part of a window may call whoever it is put into, so there some class must have the operation.
    void CheckWire(const Wire& wire) {
        // Without a component there is nobody to ask for the operation.
        if (!owner) return;
        for (const std::string& operation : wire.Missing(*owner)) {
            const auto has = [&](const Class* each) { return each->HasMethod(operation); };
            // In a window nothing is left to be put into, so what is missing there is reported at
            // once. Elsewhere one component class with such a method is enough.
            if (isWhole || std::ranges::none_of(Classes::DerivedFrom(ClassOf<Component>()), has))
                Report("nobody has the operation " + operation);
        }
    }

    std::vector<std::string> bundles, sheets;
    std::string where;
    std::set<std::string> problems;
    const Component* owner = nullptr; // of the fields that are looked at
    bool isWhole = false;             // its layout is a window
};

} // namespace

TEST_F(Content, NamesNothingThatIsntThere) {
    // EachFile opens a bundle when it gets there, but a file may name assets of a bundle that
    // comes later.
    for (const std::string& bundle : bundles) AssetStore::Open(bundle);
    const auto read = [&](bool forAuthors) {
        EachFile([&](const std::string& bundle, const fs::path& path, const std::string& text) {
            // The first pass takes all but these two files, the second just these two.
            if (forAuthors == (where == "builtin/scenes/Workshop.xml" || where == "builtin/parts/bench.xml"))
                Read(bundle, path, text);
        });
    };
    read(false); // players' games don't know the authors' tools
    AddWorkshop();
    read(true);
    // ADD_FAILURE doesn't end the test, so one run tells all problems, sorted by file.
    for (const std::string& problem : problems) ADD_FAILURE() << problem;
}

TEST_F(Content, EveryWindowCanBeMade) {
    int count = 0;
    EachFile([&](const std::string& bundle, const fs::path& path, const std::string&) {
        // Only files directly in windows/ count, and a window's name is its file name without the
        // extension.
        if (path.parent_path() != "windows" || path.extension() != ".xml") return;
        if (!IsWindow(*AssetStore::Get<Layout>(bundle, path.string()))) return;
        EXPECT_TRUE(Windows()->GetWindow(path.stem().string())) << where;
        ++count;
    });
    Frame(3);
    // If the folder moved or the filter matched nothing, the loop would pass without having made a
    // window.
    EXPECT_GT(count, 20);
}

TEST_F(Content, MisspellingsAreFound) {
    Read("base_ui", "Misspelt.xml", R"(<layout><BaseDialog>
        <Button onClick="Clsoe" TMPLocalize.textKey="Nowhere"/>
        <Image sprite="builtin/nothing" with="ClipPlayer" clips="builtin/windows/ShowPopup" start="Show"/>
        <AudioEmitter customClipName="silence"/>
    </BaseDialog></layout>)");
    // Checks the checks. The whole set is compared, so a false alarm fails as well as a miss. The
    // places are empty because EachFile didn't run. ShowPopup itself is found; it's the clip name
    // "Show" that the player lacks.
    EXPECT_EQ(problems, (std::set<std::string>{": nobody has the operation Clsoe", ": there is no builtin/nothing",
                                               ": there is no clip Show", ": there is no sound silence",
                                               ": there is no text Nowhere"}));
}

// What fills the screen spares it all that lies behind, but only where it has no clear edge.
TEST_F(Content, PlacesHideTheGarden) {
    int count = 0;
    EachFile([&](const std::string& bundle, const fs::path& path, const std::string&) {
        if (path.extension() != ".svg" || !path.stem().string().starts_with("place_")) return;
        const SpriteArt& place = AssetStore::Get<Sprite>(bundle, path.stem().string())->Art();
        // The picture must fill its whole page, or the corners looked at below would be those of
        // the page and not its own.
        EXPECT_EQ(place.uv, (Rect{0, 0, 1, 1})) << where;
        for (const Vector2 corner : {Vector2(0, 0), Vector2(0.999f, 0.999f)})
            EXPECT_EQ(place.page->AlphaAt(corner), 1) << where;
        ++count;
    });
    EXPECT_GT(count, 5);
}

// Cooking writes them down as the stories name them, and doesn't know what there is to give.
TEST_F(Content, QuestsBringWhatThereIs) {
    int count = 0;
    for (const std::string& file : AssetStore::Files("settings")) {
        if (!file.starts_with("presents/")) continue;
        EXPECT_TRUE(AssetStore::Get<Asset>("settings", file)) << file; // what it can't read is an error, too
        ++count;
    }
    EXPECT_GT(count, 10);
}

// Three kinds of part keep the same bit of the save: who comes second forgets for both.
TEST_F(Content, EventsIntroduceThemselvesInOneWay) {
    const auto settings = engine::AssetStore::Get<SpecialEventSettings>("settings", "SpecialEventSettings");
    for (const Ref<SpecialEventItem>& event : settings->items) {
        // Ends the test here, because the next check follows the reference.
        ASSERT_TRUE(event) << "SpecialEventSettings names an event that isn't there";
        // The sum counts, so one part of each of two kinds fails just like two of one kind.
        EXPECT_LE(event->GetParts<InitialCutscenePart>().size() + event->GetParts<StartCutScenePart>().size() +
                      event->GetParts<StartWindowEventPart>().size(),
                  1u)
            << event->id;
    }
}

// The valley knows events only by their ids, and one that no game has would just never come.
TEST_F(Content, TheCalendarHasNoEventThatIsntThere) {
    const auto settings = engine::AssetStore::Get<SpecialEventSettings>("settings", "SpecialEventSettings");
    // The iterators below point into this string, so it has to stay alive through the loop.
    const std::string calendar(server::Content("calendar.json"));
    // The pattern contains a bracket followed by a quote, which would end a plain raw string;
    // hence the delimiter "re".
    const std::regex row(R"re("id": "(\w+)")re");
    for (std::sregex_iterator each(calendar.begin(), calendar.end(), row), end; each != end; ++each) {
        const std::string id = (*each)[1];
        EXPECT_TRUE(std::ranges::any_of(settings->items, [&](const auto& event) { return event->id == id; })) << id;
    }
}

// A fifth one would lie under "Play".
TEST_F(Content, TheGardenHasRoomForTheIconsOfEachDay) {
    const auto settings = engine::AssetStore::Get<SpecialEventSettings>("settings", "SpecialEventSettings");
    const auto isOnTheRight = [](const IconPart& icon) { return icon.GetAnchor() == UISpecialEventIconAnchor::Right; };
    constexpr int64_t Day = 86'400'000, Start = 1'767'614'400'000; // noon of Monday, 5 January 2026
    // Asks at noon of 364 days, which are 52 whole weeks from a Monday to a Sunday. Times are in
    // milliseconds.
    for (int64_t day = 0; day < 52 * 7; ++day) {
        std::string there;
        int icons = 0;
        for (const server::Run& run : server::RunsAt(Start + day * Day))
            for (const auto& event : settings->items)
                if (event->id == run.id && !event->GetParts<IconPart>(isOnTheRight).empty()) {
                    // Counts runs, not parts: an event with two icons on the right adds one.
                    ++icons;
                    there += " " + run.id;
                }
        EXPECT_LE(icons, 4) << "day " << day << ":" << there;
    }
}
