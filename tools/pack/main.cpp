// Turns content/ into the bundles that the game loads: draws pictures into atlases, paints the rooms, plays sound
// recipes, copies the rest and lists what each bundle holds. Only what changed is made again.
#include "archive.h"
#include "atlas.h"
#include "help.h"
#include "languages.h"
#include "levels/levels.h"
#include "picture.h"
#include "rooms/dealer.h"
#include "rooms/fairness.h"
#include "rooms/names.h"
#include "rooms/room_files.h"
#include "steps.h"
#include "story/story.h"
#include "synth.h"
#include "work.h"

#include <algorithm>
#include <cstdio>
#include <set>
#include <utility>

using namespace pack;

namespace {

struct Options {
    fs::path content, out, cache, icons;
    bool archive = false;
};

// One file or family of files of a bundle that is made from some sources.
struct Product {
    std::string path;                               // below the output folder; an atlas' pages stand beside it
    std::string key;                                // changes with whatever it is made of
    std::function<std::vector<std::string>()> make; // returns the paths of all files written
    bool slow = false, isRoom = false;
    std::string ledgerKey = {}; // changes with this tool, too
};

// A picture that an atlas wants: an SVG file or an icon of the set.
struct Source {
    Sprite sprite;
    std::string svg, icon;
    std::string atlas; // if not that of its folder
    float size = 0;    // of an icon, in layout units
};

const std::set<std::string> copied = {".xml", ".json", ".txt", ".clip", ".animator", ".figure"};

std::vector<float> Numbers(const std::string& text, const std::string& where) {
    std::vector<float> values;
    for (const std::string& part : Split(text, ',')) values.push_back(float(Number(part, where)));
    return values;
}

// Lines like "panel border=44 scale=2 pivot=0.5,0 atlas=people", "next mirrored", "lamp shines".
void ReadSpriteSettings(const fs::path& file, std::map<std::string, Source>& sources) {
    for (const auto& [where, words, isIndented] : ReadLines(file)) {
        const auto source = sources.find(words[0]);
        if (source == sources.end()) {
            Complain(where, "there is no picture '" + words[0] + "'");
            continue;
        }
        Sprite& sprite = source->second.sprite;
        for (size_t i = 1; i < words.size(); ++i) {
            if (words[i] == "mirrored" || words[i] == "shines") {
                (words[i] == "shines" ? sprite.shines : sprite.mirrored) = true;
                continue;
            }
            const size_t equals = std::min(words[i].find('='), words[i].size() - 1);
            const std::string key = words[i].substr(0, equals);
            if (key == "atlas") {
                source->second.atlas = words[i].substr(equals + 1);
                continue;
            }
            const auto values = Numbers(words[i].substr(equals + 1), where);
            if (key == "scale" && values[0] > 0)
                sprite.scale = values[0];
            else if (key == "pivot" && values.size() == 2)
                sprite.pivot = {values[0], values[1]};
            else if (key == "border" && values.size() == 1)
                sprite.border.fill(values[0]);
            else if (key == "border" && values.size() == 4)
                std::copy_n(values.begin(), 4, sprite.border.begin());
            else
                Complain(where, "can't read '" + words[i] + "'");
        }
    }
}

// Lines like "coin = coin 48".
void ReadIconNames(const fs::path& file, std::map<std::string, Source>& sources) {
    for (const auto& [where, words, isIndented] : ReadLines(file)) {
        if (words.size() < 3 || words[1] != "=") {
            Complain(where, "should read: name = icon [size]");
            continue;
        }
        if (sources.contains(words[0])) Complain(where, "a second '" + words[0] + "'");
        sources[words[0]] = {.sprite = {.name = words[0]},
                             .icon = words[2],
                             .size = words.size() > 3 ? float(Number(words[3], where)) : 64};
    }
}

std::vector<std::string> MakeAtlas(const std::string& path, const std::map<std::string, Source>& sources,
                                   const Options& options, const std::map<std::string, std::string>& icons) {
    std::vector<const Source*> list;
    for (const auto& [name, source] : sources) list.push_back(&source);
    std::vector<Sprite> sprites(list.size());
    Parallel(list.size(), [&](size_t i) {
        sprites[i] = list[i]->sprite;
        const Sprite& sprite = list[i]->sprite;
        if (list[i]->icon.empty()) {
            sprites[i].pixels = DrawCached(list[i]->svg, sprite.scale, sprite.name, options.cache);
        } else if (const auto icon = icons.find(list[i]->icon); icon != icons.end()) {
            sprites[i].pixels = DrawCached(icon->second, sprite.scale * list[i]->size / 32, sprite.name, options.cache);
        } else {
            Complain(path, "the icon set has no '" + list[i]->icon + "'");
        }
    });
    std::erase_if(sprites, [](const Sprite& s) { return s.pixels.rgba.empty(); });
    return WriteAtlas(options.out, path, std::move(sprites));
}

void PlanRoom(const fs::path& folder, const Options& options, std::vector<Product>& products,
              std::map<std::string, std::string>& icons, const std::string& iconVersion) {
    const RoomSource source = RoomSource::Read(folder);
    CheckNames(source);
    for (const std::string& icon : source.Icons()) icons.emplace(icon, "");
    products.push_back({source.bundle + "/background.atlas", Hash({source.key, iconVersion}),
                        [=, &options, &icons] {
                            const PaintedRoom room = PaintedRoom::Paint(source, icons, options.cache);
                            CheckFairness(source, room);
                            return WriteRoom(source, room, options.out);
                        },
                        false, true});
}

std::vector<std::string> MakeSound(const std::string& path, const std::string& recipe, const Options& options) {
    const Sound sound = PlayRecipe(recipe, path);
    WriteFile(options.out / path, EncodeOgg(sound));
    return {path};
}

// Files of a bundle that are written anew from their sources at every run.
void PlanTexts(const std::string& bundle, const std::map<std::string, std::string>& texts, const Options& options,
               std::vector<Product>& products) {
    for (const auto& [name, text] : texts)
        products.push_back({bundle + "/" + name, Hash({text}), [path = bundle + "/" + name, text = text, &options] {
                                WriteFile(options.out / path, text);
                                return std::vector{path};
                            }});
}

// Pictures as PNG files of their own: emoji/1f600.png. Those that letters may show are also a list among the built-in
// resources.
void PlanPictures(const fs::path& file, const std::string& bundle, const Options& options,
                  std::vector<Product>& products, std::map<std::string, std::string>& icons,
                  const std::string& iconVersion) {
    const std::vector<SinglePicture> pictures = ReadPictureList(file, options.content);
    std::string key, emoji;
    for (const SinglePicture& picture : pictures) {
        key += Hash({picture.name, picture.icon, picture.svg, std::to_string(picture.scale), iconVersion});
        if (!picture.icon.empty()) icons.emplace(picture.icon, "");
        if (picture.name.starts_with("emoji/")) emoji += picture.name.substr(6) + "\n";
    }
    const auto draw = [=, &options, &icons] {
        fs::create_directories(options.out / bundle / "emoji");
        std::vector<std::string> files(pictures.size());
        Parallel(pictures.size(), [&](size_t i) {
            const SinglePicture& picture = pictures[i];
            const auto icon = icons.find(picture.icon);
            if (!picture.icon.empty() && icon == icons.end())
                return Complain(file.string(), "the icon set has no '" + picture.icon + "'");
            const std::string& drawing = picture.icon.empty() ? picture.svg : icon->second;
            files[i] = bundle + "/" + picture.name + ".png";
            WritePng(options.out / files[i], DrawCached(drawing, picture.scale, picture.name, options.cache));
        });
        return files;
    };
    products.push_back({bundle + "/" + file.filename().string(), Hash({key}), draw});
    PlanTexts("builtin", {{"Settings/Emoji/IOSSet/InfoList.txt", emoji}}, options, products);
}

// Writes `to` in place of the `length` letters at `at`, and in another size if `row` names one. Returns where it ends.
size_t WriteLetters(std::string& svg, size_t at, size_t length, const std::string& to,
                    const std::vector<std::string>& row) {
    svg.replace(at, length, to);
    const size_t found = svg.find("font-size=\"", svg.rfind("<text", at)), size = found + 11;
    if (row.size() < 4 || found > at) return at + to.size();
    const size_t end = svg.find('"', size);
    const std::string larger = std::to_string(std::strtod(&svg[size], nullptr) * Number(row[3], row[0]) / 100);
    svg.replace(size, end - size, larger);
    return at + to.size() + larger.size() - (end - size);
}

// What stands at the word's ends goes where `row` moves it: `<g class="left">` and `<g class="right">`.
void MoveEnds(std::string& svg, const std::vector<std::string>& row) {
    for (size_t i = 4; i < row.size() && i < 6; ++i) {
        const std::string end = i == 4 ? "<g class=\"left\"" : "<g class=\"right\"";
        const std::string moves = " transform=\"translate(" + row[i] + ")\"";
        for (size_t at = svg.find(end); at != svg.npos; at = svg.find(end, at)) svg.insert(at += end.size(), moves);
    }
}

// A drawing with another word: whole, or letter by letter.
std::string WithLetters(std::string svg, const std::vector<std::string>& row) {
    const std::string &from = row[1], &to = row[2];
    const std::string whole = ">" + from + "</text>";
    size_t at = svg.find(whole), next = 0;
    if (at != svg.npos) {
        for (; at != svg.npos; at = svg.find(whole, at)) at = WriteLetters(svg, at + 1, from.size(), to, row);
        return svg;
    }
    // Letters that join stay together.
    const auto isArabic = [&](size_t i) { return i < to.size() && uint8_t(to[i]) >= 0xd8 && uint8_t(to[i]) <= 0xdb; };
    at = 0;
    for (const char letter : from) {
        if ((at = svg.find(std::string(">") + letter + "</text>", at)) == svg.npos) {
            Complain(row[0], "doesn't say " + from);
            break;
        }
        size_t end = std::min(next + 1, to.size());
        while (end < to.size() && ((to[end] & 0xc0) == 0x80 || (isArabic(next) && isArabic(end)))) ++end;
        at = WriteLetters(svg, at + 1, 1, to.substr(next, end - next), row);
        next = end;
    }
    return svg;
}

// Pictures with letters of another language lie by themselves, and are read by who speaks it.
void AddLetters(const std::string& bundle, const fs::path& content,
                std::map<std::string, std::map<std::string, Source>>& atlases) {
    for (const std::string& language : LanguagesIn(content)) {
        const std::string list = ReadFile(content / "localization" / language / "letters.txt");
        for (const std::string_view line : Lines(list)) {
            const std::vector<std::string> row = Split(std::string(line), '|');
            if (line.empty() || line[0] == '#' || !row[0].starts_with(bundle + "/")) continue;
            const std::string name = row[0].substr(bundle.size() + 1);
            const auto atlas =
                std::ranges::find_if(atlases, [&](const auto& each) { return each.second.contains(name); });
            if (atlas == atlases.end() || row.size() < 3) {
                Complain("letters.txt of " + language, "there is no picture " + row[0]);
                continue;
            }
            Source source = atlas->second.at(name);
            source.sprite.name = name + "_" + language;
            source.svg = WithLetters(source.svg, row);
            MoveEnds(source.svg, row);
            atlases["on_demand/letters_" + language][source.sprite.name] = std::move(source);
        }
    }
}

// The whole plan for one bundle. The names of the icons that its atlases show are added to `icons`; their drawings are
// read when an atlas has to be made.
void PlanBundle(const fs::path& folder, const Options& options, std::vector<Product>& products,
                std::map<std::string, std::string>& icons, const std::string& iconVersion) {
    const std::string bundle = folder.filename();
    if (bundle == "localization") { // what the game reads before any bundle is there, and words that nobody shall
        std::map<std::string, std::string> texts = CookLanguages(options.content, options.icons);
        PlanTexts("builtin", texts, options, products);
        // Newer content brings its words.
        std::erase_if(texts, [](const auto& text) {
            return !text.first.starts_with("Languages/") || text.first.ends_with("_Predefined.json");
        });
        PlanTexts(bundle, texts, options, products);
        for (const std::string& language : LanguagesIn(options.content))
            if (const fs::path list = folder / language / "bad_words.txt"; fs::exists(list))
                PlanTexts(bundle, {{"BadWords/" + language + ".txt", ReadFile(list)}}, options, products);
        return;
    }
    std::map<std::string, std::map<std::string, Source>> atlases;
    std::map<std::string, std::string> owners; // each sprite's name stands once in a bundle
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && entry.path().parent_path() != options.content / RoomProps)
            files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    if (fs::exists(folder / "room/room.svg")) // without lists it is only drawn so far
        std::erase_if(files, [&](const fs::path& file) { return file.parent_path() == folder / "room"; });
    if (RoomSource::IsRoom(folder)) {
        PlanRoom(folder, options, products, icons, iconVersion);
    }

    for (const fs::path& file : files) {
        const fs::path inside = file.lexically_relative(folder);
        const std::string path = (bundle / inside).string(), kind = file.extension(), name = file.stem();
        if (kind == ".svg" && inside.begin()->string() == "pictures") {
            continue; // drawn by the list that names it
        } else if (kind == ".svg") {
            const std::string atlas = inside.has_parent_path() ? inside.begin()->string() : bundle;
            if (atlases[atlas].contains(name)) Complain(file.string(), "two sprites are called '" + name + "'");
            atlases[atlas][name] = {.sprite = {.name = name}, .svg = ReadDrawing(file, options.content)};
        } else if (file.filename() == "icons.txt" && !inside.has_parent_path()) {
            ReadIconNames(file, atlases[bundle]);
        } else if (file.filename() == "sprites.txt" || kind == ".md" || kind == ".story" || kind == ".level") {
            continue;
        } else if (kind == ".steps") {
            PlanTexts(bundle, CookSteps(file), options, products);
        } else if (kind == ".answers") {
            PlanTexts(bundle, CookAnswers(file, options.content, options.icons), options, products);
        } else if (kind == ".pictures") {
            PlanPictures(file, bundle, options, products, icons, iconVersion);
        } else if (kind == ".sound") {
            const std::string recipe = ReadFile(file), target = fs::path(path).replace_extension(".ogg");
            products.push_back({target, Hash({recipe}), [=, &options] { return MakeSound(target, recipe, options); },
                                recipe.find("\nloop ") != recipe.npos});
        } else if (copied.contains(kind)) {
            PlanTexts(bundle, {{inside.string(), ReadFile(file)}}, options, products);
            // It says which quest is the last one, and newer content may bring another.
            if (path == "builtin/GameSettings.json")
                PlanTexts("settings", {{"GameSettings.json", ReadFile(file)}}, options, products);
        } else {
            Complain(file.string(), "isn't a kind of file that a bundle can hold");
        }
    }
    for (auto& [atlas, sources] : std::exchange(atlases, {})) {
        ReadSpriteSettings(atlas == bundle ? folder / "sprites.txt" : folder / atlas / "sprites.txt", sources);
        for (auto& [name, source] : sources) {
            if (!owners.emplace(name, atlas).second) Complain(folder.string(), "two sprites are called '" + name + "'");
            atlases[source.atlas.empty() ? atlas : source.atlas][name] = source;
        }
    }
    AddLetters(bundle, options.content, atlases);
    for (const auto& [atlas, sources] : atlases) {
        std::string key;
        for (const auto& [name, source] : sources) {
            const Sprite& s = source.sprite;
            for (const float v :
                 {source.size, s.scale, s.pivot[0], s.pivot[1], s.border[0], s.border[1], s.border[2], s.border[3]})
                key += std::to_string(v) + ' ';
            if (s.mirrored) key += "mirrored ";
            if (s.shines) key += "shines ";
            key += Hash({name, source.svg, source.icon, source.icon.empty() ? "" : iconVersion});
        }
        const std::string path = bundle + "/" + atlas + ".atlas";
        products.push_back(
            {path, Hash({key}), [=, &options, &icons] { return MakeAtlas(path, sources, options, icons); }});
        for (const auto& [name, source] : sources)
            if (!source.icon.empty()) icons.emplace(source.icon, "");
    }
}

// What the last run made: the key of each product, and its files. A line each, with tabs between them.
using Ledger = std::map<std::string, std::pair<std::string, std::vector<std::string>>>;

Ledger ReadLedger(const fs::path& file) {
    Ledger ledger;
    const std::string text = ReadFile(file);
    for (const std::string_view line : Lines(text)) {
        const std::vector<std::string> parts = Split(std::string(line), '\t');
        if (parts.size() > 2) ledger[parts[1]] = {parts[0], {parts.begin() + 2, parts.end()}};
    }
    return ledger;
}

void WriteLedger(const fs::path& file, const Ledger& ledger) {
    std::string text;
    for (const auto& [path, made] : ledger) {
        text += made.first + '\t' + path;
        for (const std::string& part : made.second) text += '\t' + part;
        text += '\n';
    }
    WriteFile(file, text);
}

struct Bundle {
    std::vector<std::string> files;
    std::string key;    // changes with whatever is in it
    std::string source; // with what that is made of: the same on all machines, which may draw a little differently
};

// The built-in resources aren't listed: they are always there, and the list itself lies among them. A bundle's hash and
// size are those of its archive, which is made only when something in it has changed.
void WriteBundleList(const Options& options, const std::map<std::string, Bundle>& bundles) {
    struct Listed {
        std::string bundle, hash;
        size_t size = 0;
    };
    std::vector<Listed> listed;
    for (const auto& [name, bundle] : bundles)
        if (name != "builtin") listed.push_back({name});
    const fs::path knownFile = options.out / ".archives";
    const Ledger known = options.archive ? Ledger() : ReadLedger(knownFile);
    Parallel(listed.size(), [&](size_t i) {
        auto& [bundle, hash, size] = listed[i];
        if (const auto last = known.find(bundle); last != known.end() && last->second.first == bundles.at(bundle).key) {
            hash = last->second.second[0];
            size = std::stoul(last->second.second[1]);
            return;
        }
        std::vector<ArchiveEntry> entries{{"bundle.txt", bundle}}; // an archive without any file can't be opened
        for (const std::string& file : bundles.at(bundle).files)
            entries.push_back({file.substr(bundle.size() + 1), ReadFile(options.out / file)});
        const std::string archive = BuildZip(entries);
        hash = HashOfFile(archive);
        size = archive.size();
        if (options.archive) WriteFile(options.out / "archives" / (bundle + ".bundle"), archive);
    });
    std::string versions, list;
    Ledger archives;
    for (const auto& [bundle, hash, size] : listed) {
        archives[bundle] = {bundles.at(bundle).key, {hash, std::to_string(size)}};
        const std::string comma = versions.empty() ? "" : ",";
        versions += comma + "\n{\"name\":\"" + bundle + "\",\"version\":1,\"hash\":\"" + hash + "\"}";
        list += comma + "\\\"" + bundle + "\\\":{\\\"v\\\":1,\\\"fs\\\":" + std::to_string(size) + ",\\\"crc\\\":\\\"" +
                hash + "\\\",\\\"source\\\":\\\"" + bundles.at(bundle).source +
                "\\\",\\\"isExist\\\":true,\\\"qa\\\":0}";
    }
    WriteFile(options.out / "builtin/StreamingAssetsBundleList.json",
              "{\"versions\":[" + versions + "],\n\"bundleListText\":\"{\\\"data\\\":{\\\"main\\\":{" + list +
                  "}}}\"}\n");
    // What complains may have been made in part only.
    WriteLedger(knownFile, AnyComplaint() ? Ledger() : archives);
}

// A power cut soon after a file was made can leave it empty.
bool AreThere(const std::vector<std::string>& files, const fs::path& out) {
    return std::ranges::all_of(files, [&](const std::string& file) {
        std::error_code missing;
        return fs::file_size(out / file, missing) > 0 && !missing;
    });
}

// What any build folder has made before is linked from the cache instead of being made again.
std::vector<std::string> MakeOnce(const Product& product, const Options& options) {
    const fs::path kept = options.cache / "products" / Hash({product.ledgerKey, product.path});
    const auto link = [](const fs::path& from, const fs::path& to) {
        std::error_code failed;
        fs::create_directories(to.parent_path(), failed);
        fs::remove(to, failed);
        fs::create_hard_link(from, to, failed);
        return !failed;
    };
    const auto linkAll = [&](const std::vector<std::string>& files, const fs::path& from, const fs::path& to) {
        return std::all_of(files.begin(), files.end(), [&](const auto& file) { return link(from / file, to / file); });
    };
    if (copied.contains(fs::path(product.path).extension())) return product.make();
    std::vector<std::string> files = Words(ReadFile(kept / "files"));
    if (!files.empty() && AreThere(files, kept) && linkAll(files, kept, options.out)) return files;
    files = product.make();
    if (!AnyComplaint() && linkAll(files, options.out, kept)) {
        std::string list;
        for (const std::string& file : files) list += file + ' ';
        WriteFile(kept / "files", list);
    }
    return files;
}

// Changes with the sources of this tool. Only rooms are made by those in rooms/.
std::string ToolVersion(bool ofRooms) {
    const fs::path tool = fs::read_symlink("/proc/self/exe");
    const std::string sources = ReadFile(tool.parent_path() / "pack.sources");
    std::string version;
    for (const std::string_view line : Lines(sources))
        if (ofRooms || line.find("/rooms/") == line.npos) version += line;
    return Hash({version.empty() ? ReadFile(tool) : version});
}

int CookWhatChanged(const Options& options) {
    const std::string tool = ToolVersion(false), roomsTool = ToolVersion(true);
    const std::string iconVersion = ReadFile(options.icons.parent_path() / "package.json");
    std::vector<Product> products;
    std::map<std::string, std::string> icons;
    for (const auto& entry : fs::directory_iterator(options.content))
        if (entry.is_directory()) PlanBundle(entry.path(), options, products, icons, iconVersion);

    PlanTexts("settings", CookStory(options.content), options, products);
    PlanTexts("match3_levels", CookLevels(options.content / "match3_levels"), options, products);
    std::ranges::sort(products, {}, &Product::path); // folders are read in any order

    const fs::path ledgerFile = options.out / ".cooked";
    Ledger ledger = ReadLedger(ledgerFile);
    std::vector<const Product*> todo;
    std::set<std::string> old, kept;
    for (const auto& [path, made] : ledger) old.insert(made.second.begin(), made.second.end());
    for (Product& product : products) {
        // Music takes seconds to play, so it isn't made again for what changes elsewhere in this tool.
        product.ledgerKey = Hash({product.key, product.path.ends_with(".ogg") ? std::string(SYNTH_VERSION)
                                               : product.isRoom               ? roomsTool
                                                                              : tool});
        const auto last = ledger.find(product.path);
        const bool fresh = last != ledger.end() && last->second.first == product.ledgerKey &&
                           AreThere(last->second.second, options.out);
        if (!fresh) todo.push_back(&product);
    }
    const bool drawsIcons = std::any_of(todo.begin(), todo.end(), [](const Product* p) {
        return p->path.ends_with(".atlas") || p->path.ends_with(".pictures");
    });
    if (drawsIcons && !icons.empty()) {
        std::set<std::string> names;
        for (const auto& [name, svg] : icons) names.insert(name);
        icons = ReadIcons(options.icons, names, options.cache);
    }
    std::ranges::stable_partition(todo, &Product::slow); // begun last, they would leave the other cores idle
    std::vector<std::vector<std::string>> files(todo.size());
    Parallel(todo.size(), [&](size_t i) { files[i] = MakeOnce(*todo[i], options); });
    std::set<std::string> isNew;
    for (size_t i = 0; i < todo.size(); ++i) {
        ledger[todo[i]->path] = {todo[i]->ledgerKey, files[i]};
        isNew.insert(todo[i]->path);
    }

    std::map<std::string, Bundle> bundles;
    bool changed = false;
    for (const auto& entry : fs::directory_iterator(options.content)) {
        if (!entry.is_directory()) continue;
        const std::string bundle = entry.path().filename();
        bundles[bundle]; // a bundle may be empty, and is still there
        changed |= fs::create_directories(options.out / bundle);
    }
    Ledger now;
    for (const Product& product : products) {
        const auto& [key, made] = ledger[product.path];
        now[product.path] = {AnyComplaint() && isNew.contains(product.path) ? "again" : key, made};
        std::string& source = bundles[product.path.substr(0, product.path.find('/'))].source;
        source = Hash({source, product.path, product.key});
        for (const std::string& file : made) {
            kept.insert(file);
            Bundle& bundle = bundles[file.substr(0, file.find('/'))];
            bundle.files.push_back(file);
            bundle.key = Hash({bundle.key, key, file});
        }
    }
    for (const std::string& file : old)
        if (!kept.contains(file)) changed |= fs::remove(options.out / file);
    if (todo.empty() && !changed && !options.archive) return AnyComplaint();
    for (auto& [name, bundle] : bundles) std::sort(bundle.files.begin(), bundle.files.end());
    WriteBundleList(options, bundles);
    WriteLedger(ledgerFile, now);
    std::printf("content: made %zu of %zu files\n", todo.size(), products.size());
    return AnyComplaint();
}

// Reading all content takes a second. Where each file has the size and time that it had after the last run, there is
// nothing to do.
int Cook(const Options& options) {
    std::string files = ToolVersion(true) + ReadFile(options.icons.parent_path() / "package.json");
    for (const auto& entry : fs::recursive_directory_iterator(options.content)) {
        files +=
            '\n' + entry.path().string() + ' ' + std::to_string(entry.last_write_time().time_since_epoch().count());
        if (entry.is_regular_file()) files += ' ' + std::to_string(entry.file_size());
    }
    const fs::path seenFile = options.out / ".seen";
    const std::string seen = Hash({files});
    const auto isWhole = [&] {
        return std::ranges::all_of(ReadLedger(options.out / ".cooked"),
                                   [&](const auto& product) { return AreThere(product.second.second, options.out); });
    };
    if (!options.archive && ReadFile(seenFile) == seen && isWhole()) return 0;
    fs::remove(seenFile); // a run that fails or is stopped leaves no word that all is done
    const int failed = CookWhatChanged(options);
    if (!failed) WriteFile(seenFile, seen);
    return failed;
}

// Only what a valley hands out, for whoever runs one and doesn't play there: the help desk's answers and pictures.
int CookHelp(const Options& options) {
    std::vector<Product> products;
    std::map<std::string, std::string> icons;
    PlanBundle(options.content / "help", options, products, icons,
               ReadFile(options.icons.parent_path() / "package.json"));
    std::set<std::string> names;
    for (const auto& [name, svg] : icons) names.insert(name);
    icons = ReadIcons(options.icons, names, options.cache);
    const std::string tool = ToolVersion(false);
    for (Product& product : products) {
        product.ledgerKey = Hash({product.key, tool});
        MakeOnce(product, options);
    }
    return AnyComplaint();
}

// One layout of a room at full size, unfair or not; of all (0) each beside the picture's name: room_1.png, ...
int ShowRoom(const fs::path& folder, int layout, const fs::path& picture, const Options& options, bool everything) {
    const RoomSource source = RoomSource::Read(folder);
    const PaintedRoom room =
        PaintedRoom::Paint(source, ReadIcons(options.icons, source.Icons(), options.cache), options.cache);
    CheckNames(source);
    CheckFairness(source, room);
    Parallel(layout == 0 ? size_t(source.layouts) : 1, [&](size_t i) {
        const fs::path one = (picture.parent_path() / picture.stem()).string() + "_" + std::to_string(i + 1) + ".png";
        WritePng(layout == 0 ? one : picture, room.Picture(layout == 0 ? int(i) : layout - 1, everything).Pixels());
    });
    return AnyComplaint();
}

} // namespace

int main(int argc, char** argv) {
    const std::vector<std::string> arguments(argv + 1, argv + argc);
    if (arguments.size() == 3 && arguments[0] == "--sound") { // listen to one recipe: a WAV file and its measurements
        const Sound sound = PlayRecipe(ReadFile(arguments[1]), arguments[1]);
        WriteFile(arguments[2], EncodeWav(sound));
        std::printf("%s\n", Measure(sound).c_str());
        return AnyComplaint();
    }
    const auto room = [&] { return fs::absolute(fs::path(arguments[1]) / "room").parent_path(); };
    if (arguments.size() >= 6 && arguments[0] == "--room")
        return ShowRoom(room(), arguments[2] == "all" ? 0 : int(Number(arguments[2], "layout")), arguments[3],
                        {.cache = arguments[4], .icons = arguments[5]}, arguments.back() == "--everything");
    if (arguments.size() >= 4 && arguments[0] == "--deal") {
        DealOptions deal{.cache = arguments[2], .icons = arguments[3]};
        if (arguments.size() > 4) {
            deal.anew = true;
            deal.seed = int(Number(arguments[4], "seed"));
        }
        DealRoom(room(), deal);
        return AnyComplaint();
    }
    if (arguments.size() < 4 || arguments[0].starts_with("--")) {
        std::fprintf(stderr, "pack CONTENT OUT CACHE ICONS.json [--archive|--help-desk]\npack --sound RECIPE OUT.wav\n"
                             "pack --room BUNDLE LAYOUT|all OUT.png CACHE ICONS.json [--everything]\n"
                             "pack --deal BUNDLE CACHE ICONS.json [SEED]\n");
        return 2;
    }
    const std::string last = arguments.size() > 4 ? arguments[4] : "";
    const Options options{arguments[0], arguments[1], arguments[2], arguments[3], last == "--archive"};
    return last == "--help-desk" ? CookHelp(options) : Cook(options);
}
