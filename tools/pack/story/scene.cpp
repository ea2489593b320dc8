/*
 * Turns the lines of one quest's scene into the list of actions that plays it. Play hands each
 * line to a handler by its first or second word, and End closes what is open and gives the list
 * back. The handlers share a picture of the stage as it is at that moment: who stands where, what
 * the camera shows, whether the screen is dark, what is held up or laid down. So lines must come
 * in the order of the script. The constructor may be given the shots of an earlier run, from which
 * Frame knows who is going to speak.
 */
#include "scene.h"

#include "engine/text/unicode.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace pack::story {
namespace {

constexpr const char* Heroine = "Orvina"; // she speaks from the left, and never leaves the garden
constexpr int Front = 0, Left = 2, Right = 6, AsItIs = -1;
// Three speeds, the height above the feet at which things are shown, thrown or burst, and the zoom
// of a cut that names none.
constexpr double Walking = 1.9, Arriving = 2.4, Running = 3.6, Hands = 0.5, UsualZoom = 1.5;
constexpr double WestEdge = -3.1, EastEdge = 22.1, WidestView = 11.2; // half of it, on the widest screen at zoom 1
constexpr double CloseUp = 2.05;
// At zoom 1, on a screen of 16:9: half of what is seen, and how much of that a half-figure stands before. Wider ones
// leave more free.
constexpr double HalfView = 8.89, HalfFigure = 5.5;
// Shoulders is added on both sides of a person, and Depth is how far up or down from the view
// somebody still counts. Frame doesn't go below WidestShot to make room, though a script may ask
// for less.
constexpr double Shoulders = 0.4, Depth = 2.2, WidestShot = 1.25;
// What a tall phone shows at zoom 1, with a little air beside people; nearer, it shows too little of the place behind
// them. Who is near enough to be shown with the others.
constexpr double HalfUpright = 2.1, NearestUpright = 1.15, NearUpright = 2.65;
constexpr Point AboveThePanel{0, 0.9}; // where the camera looks, from people's feet

double HeightOf(const std::string& person) {
    return person == "Marmalade" ? 0.7 : person == "Juniper" || person == "Pim" ? 1.15 : 1.45;
}
// Farther east lies Pim's valley, a scene of its own. The heroine stays here, and there the camera may go anywhere.
bool IsInGarden(Point at) { return at.x < 60; }
// The middle of what is seen on a view so wide.
double Seen(Point view, double half) {
    // In the garden the picture stops at its edges: with a half of 5.93, a view at 0 is seen from
    // a middle of 2.83. std::clamp needs a half of 12.6 or less, which is half the garden.
    return IsInGarden(view) ? std::clamp(view.x, WestEdge + half, EastEdge - half) : view.x;
}
double SpeedOf(const std::string& verb) {
    return verb == "runs" || verb == "rushes" || verb == "flees" ? Running : verb == "comes" ? Arriving : Walking;
}

} // namespace

// An empty answer means that the verb is no gesture; Play and the idles both go by that.
std::optional<std::string> GestureOf(std::string_view verb) {
    static const std::map<std::string_view, std::string> clips = {
        {"waves", "wave"}, {"points", "point"},     {"laughs", "laugh"},     {"cheers", "joy"},
        {"sighs", "sad"},  {"looks", "look_round"}, {"gazes", "look_up"},    {"bows", "bow"},
        {"nods", "nod"},   {"shrugs", "shrug"},     {"startles", "startle"},
    };
    return clips.contains(verb) ? std::optional(clips.at(verb)) : std::nullopt;
}

Scene::Scene(Names& all, std::string id, std::vector<Shot> shotsBefore)
    : names(all), quest(std::move(id)), changes(names.ChangesOf(quest)), rehearsed(std::move(shotsBefore)) {}

void Scene::Play(const Line& written) {
    // Words that share a handler differ there: Light, Put, Go, Leave and Sit read the word again.
    static const std::map<std::string, Verb> verbs = {
        {"scene", &Scene::Cut},     {"camera", &Scene::Camera}, {"change", &Scene::ChangeGarden},
        {"choose", &Scene::Choose}, {"evening", &Scene::Light}, {"night", &Scene::Light},
        {"morning", &Scene::Light}, {"show", &Scene::Show},     {"throw", &Scene::Throw},
        {"effect", &Scene::Effect}, {"sound", &Scene::Sound},   {"wait", &Scene::Wait},
        {"comic", &Scene::Comic},   {"friend", &Scene::Friend}, {"room", &Scene::Room},
        {"do", &Scene::Do},         {"finish", &Scene::Finish}, {"put", &Scene::Put},
        {"lay", &Scene::Put},       {"take", &Scene::Take},     {"move", &Scene::Move},
    };
    static const std::map<std::string, Verb> deeds = {
        {"comes", &Scene::Come}, {"rushes", &Scene::Come},  {"appears", &Scene::Appear}, {"goes", &Scene::Go},
        {"runs", &Scene::Go},    {"leaves", &Scene::Leave}, {"flees", &Scene::Leave},    {"faces", &Scene::Face},
        {"sits", &Scene::Sit},   {"squats", &Scene::Sit},   {"stands", &Scene::Sit},     {"shows", &Scene::Hold},
        {"hides", &Scene::Hide}, {"nears", &Scene::Near},
    };
    Line line = written;
    // "& Pim waves" runs along with what follows. The & is taken off the copy, so handlers count
    // words from 0 either way.
    waits = line.Word(0) != "&";
    if (!waits) line.words.erase(line.words.begin());
    const std::string first = line.Word(0), second = line.Word(1);
    // The order decides: a word of scripts wins over a person of the same name, and a bracket
    // after the person makes it speech before any deed is looked up.
    if (first.starts_with('['))
        Narrate(line);
    else if (verbs.contains(first))
        (this->*verbs.at(first))(line);
    else if (!names.IsPerson(first))
        line.Fail("'" + first + "' is neither a person nor a word of scripts");
    else if (second.starts_with('('))
        Say(line);
    else if (deeds.contains(second))
        (this->*deeds.at(second))(line);
    else if (GestureOf(second))
        Act(line);
    else
        line.Fail("nobody knows how '" + second + "' is done");
}

// The last line may have begun with &, so waiting is switched on again before the closing actions
// are added.
std::vector<Record> Scene::End(const Line& head, const std::vector<Record>& last) {
    waits = true;
    Reveal();
    EndDialogue();
    // Handlers strike off what they show, so what is left was forgotten by the script.
    for (const Change& change : changes) head.Fail("the scene never shows what happens to '" + change.building + "'");
    // Whoever is hidden goes before the idles are switched on again, and so that a hidden heroine
    // counts as missing in the next line.
    std::erase_if(cast, [](const auto& each) { return each.second.hides; });
    if (!cast.empty() && !cast.contains(Heroine) && IsInGarden(place)) head.Fail("she can't stay hidden");
    for (const auto& [person, actor] : cast) Pose(person, "");
    ClearThings();
    actions.insert(actions.end(), last.begin(), last.end());
    Add("HideCutSceneAction");
    for (const auto& [person, actor] : cast) Add("IdleEnableAction").Text("character", person).Flag("enable");
    // Put in front last, since the atlases are complete only now. It shifts the indices kept in
    // props and lookAtIt, so nothing may use them after this.
    actions.insert(actions.begin(), Record("ShowCutSceneAction").Texts("atlases", {atlases.begin(), atlases.end()}));
    return actions;
}

// ---- What the lines have in common

Record& Scene::Add(std::string_view itsClass) { return waits ? actions.emplace_back(itsClass) : Begin(itsClass); }
// Add comes here when the line began with &. The reference is good until the next action is added,
// because a vector may move its records.
Record& Scene::Begin(std::string_view itsClass) { return actions.emplace_back(itsClass).Flag("doNotWaitForFinish"); }

void Scene::Reveal() {
    // A cut leaves the screen dark, and the first handler that calls this lifts it. Put, Take,
    // Light and Sit don't, so what they do right after a cut is done before anybody sees it.
    if (std::exchange(isDark, false)) actions.emplace_back("HideBlackoutScreenAction");
}

void Scene::Lower() {
    Reveal();
    // The panel goes down but the dialogue stays open; EndDialogue is what closes it.
    if (std::exchange(hasPanel, false)) Begin("LowerTextAction");
    props.clear();
    onSide.clear();
}

void Scene::EndDialogue() {
    if (std::exchange(inDialogue, false)) actions.emplace_back("HideTextAction");
    hasPanel = false;
    props.clear();
    onSide.clear();
}

void Scene::ClearThings() {
    if (std::exchange(hasThings, false)) actions.emplace_back("ClearThingsAction");
}

Scene::Actor& Scene::Present(const Line& line, const std::string& person) {
    if (!cast.contains(person)) line.Fail(person + " isn't in the scene");
    // Whoever is missing is complained of and then added, so handlers have somebody to work with
    // and later lines find him.
    return cast[person];
}

// "1.5" or "1.5,-0.2" from the scene's place; "well" or "well+1,0"; or a person, `height` above the feet.
Point Scene::Where(const Line& line, const std::string& word, double height) {
    const auto numbers = [&](const std::string& text) {
        const auto xy = Split(text, ',');
        return Point{Number(xy[0], line.where), xy.size() > 1 ? Number(xy[1], line.where) : 0};
    };
    if (word.empty()) {
        line.Fail("doesn't say where");
        return place;
    }
    // Anything that doesn't begin with a letter counts from the scene's place: at 10,3 the word
    // "1.5,-0.2" is 11.5,2.8. One number alone moves sideways.
    if (!std::isalpha(word[0])) return place + numbers(word);
    const size_t plus = word.find('+');
    const std::string name = word.substr(0, plus);
    const Point offset = plus == std::string::npos ? Point() : numbers(word.substr(plus + 1));
    // The height is cut to the person's own, so that something asked for at 1 is at 0.7 on
    // somebody 0.7 tall.
    if (names.IsPerson(name)) return Present(line, name).at + offset + Point{0, std::min(height, HeightOf(name))};
    // A place wins over a waypoint of the same name.
    for (const auto* known : {&names.places, &names.waypoints})
        if (known->contains(name)) return known->at(name) + offset;
    line.Fail("there is no place or waypoint '" + name + "'");
    return place;
}

// The nearest waypoint that the camera doesn't see.
Point Scene::Offstage(Point near) const {
    // If the camera sees them all, the point asked for is itself the answer.
    Point best = near;
    double least = INFINITY;
    const double half = std::min(WidestView / zoom, (EastEdge - WestEdge) / 2);
    const double middle = Seen(place, half);
    for (const auto& [name, point] : names.waypoints) {
        // At zoom 1.5 and a middle of 10, what lies between 2.13 and 17.87 is seen, with 0.4 to
        // spare on either side. A waypoint 4.8 or more below the place is out of the picture
        // however near its x.
        const bool isSeen = std::abs(point.x - middle) < half + 0.4 && point.y > place.y - 4.8;
        // Up and down count 1.4 times, so a waypoint to the side is preferred to one as far above
        // or below.
        const double distance = std::hypot(point.x - near.x, (point.y - near.y) * 1.4);
        if (!isSeen && distance < least) {
            least = distance;
            best = point;
        }
    }
    return best;
}

// People look towards the scene's place; within 0.2 of it they look to the front.
int Scene::Inwards(Point at) const { return at.x < place.x - 0.2 ? Right : at.x > place.x + 0.2 ? Left : Front; }

// An action's two fields for it, the second for a screen that is higher than wide.
template <class Look> Record& Zoom(Record& action, const Look& wide, const Look& narrow) {
    action.Number("zoomValue", wide.zoom);
    return narrow.zoom == wide.zoom ? action : action.Number("zoomUpright", narrow.zoom);
}

template <class Look> Record& Aim(Record& action, const Look& wide, const Look& narrow) {
    action.Text("target", wide.target.Text());
    if (narrow.isBare) action.Flag("isBare");
    // Comparing x is enough, as the two shots differ in nothing else of their target.
    return narrow.target.x == wide.target.x ? action : action.Text("targetUpright", narrow.target.Text());
}

Record Scene::Placed(Record record, const std::string& person, Point at, int direction) {
    return record.Text("characterName", person).Text("characterPosition", at.Text()).Number("direction", direction);
}

// Without a clip he stands.
void Scene::Pose(const std::string& person, const std::string& clip) {
    // A clip that already plays isn't written again. To stand up, the former clip is switched off,
    // so after "sit" an empty clip writes sit with false; from sit to squat only squat is switched
    // on.
    const std::string before = std::exchange(cast[person].pose, clip);
    if (before == clip) return;
    actions.emplace_back("BoolAnimationAction")
        .Text("characterName", person)
        .Text("animation", clip.empty() ? before : clip)
        .Flag("isPlayAnimation", !clip.empty())
        .Number("directionToLook", AsItIs);
}

void Scene::Prop(const Line& line, const std::string& name, Point from, std::optional<Point> to) {
    Reveal();
    atlases.insert("story/story");
    // A thing thrown on leaves the spot where it was, and one shown where another is takes its
    // place. The index is noted before Begin adds the action, or it would point one too far.
    props.erase(from.Text());
    props[to.value_or(from).Text()] = actions.size();
    Record& prop = Begin("ShowPropAction").Text("sprite", names.Prop(line, name)).Text("from", from.Text());
    if (to) prop.Text("to", to->Text());
    if (!waits) return;
    // The pause that comes right after the thing. Words may shorten it later, so nothing may be
    // added between the two.
    if (!to) lookAtIt = actions.size();
    Add("PauseAction").Number("duration", 0.95);
}

// ---- The stage

// What was seen last passes into a picture of that place and exactly those people.
void Scene::Cut(const Line& line) {
    Lower();
    Record& dark = Add("BlackoutScreenAction");
    if (const std::string then = line.Setting("then"); !then.empty()) {
        names.CheckText(line, "Dialogues", "Then." + then);
        dark.Text("textKey", "Then." + then).Number("duration", 1.3);
    }
    isDark = true;
    // Numbers here still count from the last scene's place; the marks of people below count from
    // the new one.
    place = Where(line, line.Word(1));
    Frame(place, line.Setting("zoom").empty() ? UsualZoom : Number(line.Setting("zoom"), line.where));
    const std::string light = line.Word(2);
    if (!light.empty() && light != "evening" && light != "night") line.Fail("the light is evening or night");
    for (const auto& [person, actor] : cast) Pose(person, "");
    ClearThings();

    // From here on a mark can lean on another person only if this loop has placed him already.
    cast.clear();
    std::vector<Record> marks;
    for (const auto& [person, mark] : line.settings) {
        if (person == "zoom" || person == "then") continue;
        if (!names.IsPerson(person)) line.Fail("there is no person '" + person + "'");
        const Point at = cast[person].at = Where(line, mark);
        marks.push_back(Placed({}, person, at, Inwards(at)));
    }
    // Done before the heroine is put out of sight below, so here she counts only if the line names
    // her.
    NoteWhoIsNear();
    // A garden scene that doesn't name her keeps her at a waypoint out of the picture, looked for
    // from one step west.
    if (!cast.contains(Heroine) && IsInGarden(place)) {
        const Point at = cast[Heroine].at = Offstage(place + Point{-1, 0});
        marks.push_back(Placed({}, Heroine, at, Front));
    }
    std::vector<std::string> absent;
    // Must follow the heroine's placing, or she would be removed with the rest.
    for (const std::string& person : names.people)
        if (!cast.contains(person)) absent.push_back(person);
    Add("RemoveCharactersAction").Texts("characterNames", absent);
    Add("AddCharactersAction").List("characterDatasList", marks);
    Add("SetTimesDayAction").Text("dayState", light == "night" ? "forceNight" : light.empty() ? "morning" : light);
    // Zoom and camera jump while it is dark; Camera and Glide let them travel instead.
    Zoom(Add("CameraZoomAction"), Wide(), upright).Flag("immediately");
    Aim(Add("CameraAction"), Wide(), upright).Flag("immediately").Number("time", 0.1);
}

// The camera moves aside or back until the half-figures hide none of those who will be seen. Near the garden's ends it
// can't, and all speak from the other side.
void Scene::Frame(Point middle, double wantedZoom) {
    view = middle;
    zoom = askedZoom = wantedZoom;
    isFreeLeft = isFreeRight = true;
    const bool isRehearsed = shots.size() < rehearsed.size();
    // Shots are matched by their number, so both runs must frame equally often, and this has to be
    // read before the new shot is added. Without an earlier run the group is empty.
    const Shot group = isRehearsed ? rehearsed[shots.size()] : Shot();
    shots.emplace_back();
    askedMiddle = middle.x;
    // Must come before view is moved for the wide screen, since the upright one starts from the
    // place that was asked for.
    FrameUpright(group);
    // That no words will come is known from an earlier run; without one the shot isn't called
    // bare.
    upright.isBare = isRehearsed && !group.hasWords;
    // Without her, two who talk still stand opposite each other.
    speaksLeft = Heroine;
    // The speaker farthest west then gets the left side.
    if (group.speakers.size() > 1 && !group.speakers.contains(Heroine))
        speaksLeft = std::ranges::min_element(group.speakers, {}, [](const auto& each) { return each.second; })->first;
    if (group.IsEmpty()) return;
    // Half of the strip between two half-figures is 3.39 at zoom 1. A group from 8 to 13 is 2.5 to
    // each side, so the zoom falls from 1.5 to about 1.36, where the strip is just as wide.
    const double free = HalfView - HalfFigure, wide = (group.east - group.west) / 2;
    zoom = std::min(zoom, std::max(free / wide, WidestShot));
    // The 0.01 makes up for rounding, as after the zoom both sides are often equal. It also keeps
    // the lower bound of the clamp below from passing the upper one.
    if (wide > free / zoom + 0.01) return; // so many can't be kept free
    view.x = std::clamp(view.x, group.east - free / zoom - 0.01, group.west + free / zoom + 0.01);
    // Measured from the middle that is really seen. Near an edge the picture can't follow the
    // view, and then one side may stay covered; Say puts everybody on the other.
    const double seen = Seen(view, HalfView / zoom);
    isFreeLeft = group.west > seen - free / zoom - Shoulders;
    isFreeRight = group.east < seen + free / zoom + Shoulders;
}

// There half-figures stand below the people, who are all seen if they stand close enough.
void Scene::FrameUpright(const Shot& shot) {
    const Group& group = shot.upright;
    upright = {view + AboveThePanel, askedZoom};
    if (group.IsEmpty()) return;
    const double wide = (group.east - group.west) / 2;
    // Somebody 1.5 to each side would allow 1.4, but is held at 1.15. A group of 3 to each side
    // would need 0.7, yet gets 1 unless the script asked for less.
    upright.zoom = std::min({askedZoom, NearestUpright, std::max(HalfUpright / wide, 1.0)});
    // How far the camera may stray from the group's middle: at 1.5 to each side and zoom 1.15 it
    // is 1.83 - 1.5 = 0.33. For a group that is too wide it is 0, and the camera aims at its
    // middle.
    const double spare = std::max(HalfUpright / upright.zoom - wide, 0.0), middle = (group.west + group.east) / 2;
    upright.target.x = std::clamp(view.x, middle - spare, middle + spare);
}

void Scene::Group::Add(double x) {
    // Somebody at 10 takes up 9.6 to 10.4.
    west = std::min(west, x - Shoulders);
    east = std::max(east, x + Shoulders);
}

void Scene::NoteWhoIsNear() {
    // Measured from the middle that was asked for, as view.x may have been moved for the group. So
    // two runs count the same people for the upright shot.
    for (const auto& [name, actor] : cast)
        if (!actor.hides && !shots.empty() && std::abs(actor.at.x - askedMiddle) < NearUpright &&
            std::abs(actor.at.y - view.y) < Depth)
            shots.back().upright.Add(actor.at.x);
}

Scene::Look Scene::Wide() const { return {view + AboveThePanel, zoom}; }

void Scene::Camera(const Line& line) {
    line.Allow({"seconds"});
    Lower();
    const double before = zoom, uprightBefore = upright.zoom;
    // Without a zoom the last one asked for is used again, not the one Frame may have pulled back
    // for the shot before.
    Frame(Where(line, line.Word(1)), line.Word(2).empty() ? askedZoom : Number(line.Word(2), line.where));
    // Zooming is begun without waiting, so that it runs along with the camera's move, which sets
    // the time.
    if (zoom != before || upright.zoom != uprightBefore) Zoom(Begin("CameraZoomAction"), Wide(), upright);
    Aim(Add("CameraAction"), Wide(), upright).Number("time", Number(line.Setting("seconds", "1"), line.where));
}

void Scene::Glide(Look wide, Look narrow) {
    Zoom(Begin("CameraZoomAction"), wide, narrow);
    Aim(Add("CameraAction"), wide, narrow).Number("time", 0.7);
}

void Scene::Light(const Line& line) { Add("SetTimesDayAction").Text("dayState", line.Word(0)); }

// The named buildings, or all that are left, together. The first is the one to look at.
void Scene::ChangeGarden(const Line& line) {
    line.Allow({"close"});
    Lower();
    std::vector<Change> now;
    for (size_t i = 1; i < line.words.size(); ++i)
        if (std::none_of(changes.begin(), changes.end(), [&](const Change& c) { return c.building == line.words[i]; }))
            line.Fail("this quest has no change left for a building '" + line.words[i] + "'");
    std::erase_if(changes, [&](const Change& change) {
        const bool isMeant =
            line.words.size() == 1 || std::count(line.words.begin() + 1, line.words.end(), change.building);
        // What is shown moves from changes to now. A choice, which has no step, stays for Choose
        // even when it is named.
        if (isMeant && !change.step.empty()) now.push_back(change);
        return isMeant && !change.step.empty();
    });
    // It fails if the quest never had a change; if they have been shown already, nothing happens.
    if (now.empty() && names.ChangesOf(quest).empty()) line.Fail("QuestsDatabase.json has no change for this quest");
    if (now.empty()) return;
    const std::string close = line.Setting("close");
    if (const Look near{close.empty() ? Point() : Where(line, close), CloseUp, true}; !close.empty()) Glide(near, near);
    // The first goes to the end, because the last action is the one waited for: well, gate, barn
    // become gate, barn, well. The others are begun just before it and run alongside.
    std::rotate(now.begin(), now.begin() + 1, now.end());
    for (const Change& change : now)
        (&change == &now.back() ? Add("BuildingAction") : Begin("BuildingAction"))
            .Text("buildingName", change.building)
            .Text("progressSkin", change.step);
    if (waits) Add("PauseAction").Number("duration", close.empty() ? 0.4 : 1);
    if (!close.empty()) Glide(Wide(), upright);
}

void Scene::Finish(const Line& line) {
    Lower();
    // This looks the choice up and leaves it in the list for Choose to strike off, so finish has
    // to come before choose.
    if (std::ranges::none_of(changes, [&](const Change& c) { return c.building == line.Word(1) && c.step.empty(); }))
        line.Fail("this quest has no choice left for a building '" + line.Word(1) + "'");
    Add("BuildingDefaultCustomizeAction").Text("buildingName", line.Word(1));
    if (waits) Add("PauseAction").Number("duration", 2.2);
}

void Scene::Choose(const Line& line) {
    Reveal();
    EndDialogue();
    // erase_if gives the number struck off; 0 means there was no such choice, or it has been made
    // already.
    if (!std::erase_if(changes, [&](const Change& c) { return c.building == line.Word(1) && c.step.empty(); }))
        line.Fail("this quest has no choice for a building '" + line.Word(1) + "'");
    Add("BuildingCustomizeAction").Text("buildingName", line.Word(1));
    Add("CameraAction").Text("target", (place + AboveThePanel).Text()).Number("time", 0.6);
}

void Scene::Show(const Line& line) { Prop(line, line.Word(1), Where(line, line.Word(2), Hands)); }

void Scene::Throw(const Line& line) {
    const Point to = Where(line, line.Word(3), Hands);
    Prop(line, line.Word(1), Where(line, line.Word(2), Hands), to);
    // A person who catches the thing holds it while the next words come; one that lands elsewhere
    // is forgotten.
    if (!names.IsPerson(line.Word(3))) props.erase(to.Text()); // nobody catches it
}

void Scene::Put(const Line& line) {
    line.Allow({"up", "size", "plays"});
    const std::string sprite = names.Thing(line, line.Word(1));
    if (sprite.starts_with("story/")) atlases.insert("story/things");
    hasThings = true;
    Record thing("PutThingAction");
    thing.Text("sprite", sprite).Text("at", Where(line, line.Word(2)).Text());
    // The script's words are shorter than the action's fields: up= is written as height.
    for (const auto& [setting, field] : {std::pair("up", "height"), std::pair("size", "size")})
        if (!line.Setting(setting).empty()) thing.Number(field, Number(line.Setting(setting), line.where));
    if (const std::string clip = line.Setting("plays"); !clip.empty()) {
        names.CheckFile(line, "clip", clip, "gardenscene/" + clip + ".clip");
        thing.Text("clip", "gardenscene/" + clip);
    }
    if (line.Word(0) == "lay") thing.Flag("lies");
    // Added as it is, without Reveal and whatever & says, so things can be laid out while the
    // screen is dark.
    actions.push_back(thing);
}

void Scene::Move(const Line& line) {
    line.Allow({"seconds"});
    // With & the words stay on the panel while the thing moves.
    if (waits)
        Lower();
    else
        Reveal();
    const double seconds = Number(line.Setting("seconds", "1"), line.where);
    actions.emplace_back("MoveThingAction")
        .Text("sprite", names.Thing(line, line.Word(1)))
        .Text("to", Where(line, line.Word(2)).Text())
        .Number("seconds", seconds);
    // The pause is what makes the scene wait, and lasts as long as the move.
    if (waits) Add("PauseAction").Number("duration", seconds);
}

void Scene::Take(const Line& line) {
    // Clears one thing by its picture. Others may still lie there, so hasThings stays set and the
    // end of the scene clears them.
    actions.emplace_back("ClearThingsAction").Text("sprite", names.Thing(line, line.Word(1)));
}

void Scene::Effect(const Line& line) {
    Reveal();
    names.CheckFile(line, "effect", line.Word(1), "builtin/effects/" + line.Word(1) + ".xml");
    Add("ShowEffectAction").Text("effect", line.Word(1)).Text("position", Where(line, line.Word(2), Hands).Text());
}

void Scene::Sound(const Line& line) {
    Reveal();
    names.CheckFile(line, "sound", line.Word(1), "audioresources/" + line.Word(1) + ".sound");
    Add("CauseSoundAction").Text("audioClip", "audioresources/" + line.Word(1));
}

void Scene::Wait(const Line& line) {
    Reveal();
    // After a pause, things that were held up no longer stay for the words.
    props.clear();
    Add("PauseAction").Number("duration", Number(line.Word(1), line.where));
}

void Scene::Comic(const Line& line) {
    EndDialogue();
    names.CheckFile(line, "comic", line.Word(1), "story/comics/" + line.Word(1) + ".xml");
    atlases.insert("story/comics");
    Add("OpenComicsAction").Text("bundleName", "story").Text("name", "comics/" + line.Word(1));
}

void Scene::Friend(const Line& line) {
    if (!names.IsPerson(line.Word(1))) line.Fail("there is no person '" + line.Word(1) + "'");
    Add("UnlockJournalFriendAction").Text("friendId", line.Word(1));
}

void Scene::Room(const Line&) {
    EndDialogue();
    Add("StartHOAction");
}

// Any action by its class and fields.
void Scene::Do(const Line& line) {
    Reveal();
    Record& action = Add(line.Word(1));
    for (const auto& [field, value] : line.settings) {
        // "-1.5" and "true" are written bare, "morning" in quotes. An empty value counts as text.
        const bool isNumber = !value.empty() && value.find_first_not_of("-.0123456789") == std::string::npos;
        if (isNumber || value == "true" || value == "false")
            action.Json(field, value);
        else
            action.Text(field, value);
    }
}

// ---- Words

Record& Scene::Words(const std::string& key) {
    Reveal();
    hasPanel = inDialogue = true;
    if (!shots.empty()) shots.back().hasWords = true;
    // exchange empties the list, so a thing is held for the first words after it and not for later
    // ones.
    for (const auto& [at, action] : std::exchange(props, {})) {
        actions[action].Flag("staysForWords");
        // What is held up may be looked at while the words come.
        if (action + 1 == lookAtIt) actions[lookAtIt] = Record("PauseAction").Number("duration", 0.25);
    }
    return Add("ShowSuperText").Text("text", key);
}

void Scene::Narrate(const Line& line) {
    if (!line.text.ends_with(']')) return line.Fail("lacks its ]");
    // What is told happens on the stage, so nobody stands before it.
    for (const auto& [side, person] : std::exchange(onSide, {}))
        Begin("DialogueAnimationAction").Text("dialogueObjectName", side).Text("type", "Hide");
    Words(names.TextKey(line, "Dialogues", quest + ".", line.text.substr(1, line.text.size() - 2)));
}

// Finch (worry, letter): How the line begins
void Scene::Say(const Line& line) {
    // The end is looked for with its colon and space, so the words themselves may have brackets.
    const size_t open = line.text.find('('), close = line.text.find("): ");
    if (close == std::string::npos) return line.Fail("should read: Person (mood): words");
    const std::string person = line.Word(0);
    const auto look = Split(line.text.substr(open + 1, close - open - 1), ',');
    const std::string mood = look.empty() ? "" : look[0];
    // The comma may have a space after it: starts_with gives 1 or 0, which is how many letters are
    // dropped from " letter".
    const std::string pose = look.size() > 1 ? look[1].substr(look[1].starts_with(' ')) : "";
    Present(line, person);
    names.CheckLook(line, person, mood, pose);
    atlases.insert("story/" + engine::ToLower(person));

    // Who is in the picture while somebody speaks is noted for the shot. When these shots are
    // handed to another run, Frame keeps these people clear of the half-figures.
    for (const auto& [name, actor] : cast)
        if (!actor.hides && !shots.empty() && std::abs(actor.at.x - view.x) < HalfView / zoom &&
            std::abs(actor.at.y - view.y) < Depth)
            shots.back().Add(actor.at.x);
    NoteWhoIsNear();
    if (!shots.empty()) shots.back().speakers.emplace(person, cast[person].at.x);
    // If both sides are free, or neither, speaksLeft has the left and anyone else the right. If
    // just one is free, all speak from there.
    const bool isLeft = isFreeLeft == isFreeRight ? person == speaksLeft : isFreeLeft;
    const char* side = isLeft ? "Left" : "Right";
    // Whoever stood on that side goes first, unless it is the same person speaking on.
    if (const std::string before = std::exchange(onSide[side], person); !before.empty() && before != person)
        Add("DialogueAnimationAction").Text("dialogueObjectName", side).Text("type", "Hide");
    Words(names.TextKey(line, "Dialogues", quest + ".", line.text.substr(close + 3)))
        .Text("characterName", person)
        .Text("namePosition", side)
        .Text("dialogueObjectName", side)
        .Text("spriteName", person + " " + mood + (pose.empty() ? "" : " " + pose));
}

// ---- People

void Scene::Appear(const Line& line) {
    Reveal();
    const Point at = Where(line, line.Word(2));
    // The whole actor is replaced, so an earlier pose or hiding place is forgotten.
    cast[line.Word(0)] = {.at = at};
    actions.push_back(Placed(Record("AddCharacterAction"), line.Word(0), at, Inwards(at)));
    Add("ShowEffectAction").Text("effect", "smoke").Text("position", (at + Point{0, 0.5}).Text());
}

// Up the ladder, down the hatch: out of sight, but still to be heard.
void Scene::Hide(const Line& line) {
    Actor& actor = Present(line, line.Word(0));
    // He keeps his place, so that he can still speak and be named as a spot, but doesn't count
    // among those in the picture. In the dark there is no smoke.
    actor = {.at = actor.at, .hides = true};
    if (!isDark) Add("ShowEffectAction").Text("effect", "smoke").Text("position", (actor.at + Point{0, 0.5}).Text());
    Add("RemoveCharactersAction").Texts("characterNames", {line.Word(0)});
}

// Just out of the picture.
void Scene::Near(const Line& line) {
    const Point at = cast[line.Word(0)].at = Offstage(Where(line, line.Word(2)));
    actions.push_back(Placed(Record("AddCharacterAction"), line.Word(0), at, Inwards(at)));
}

void Scene::Come(const Line& line) {
    // He is first put at an unseen waypoint near his goal, and Go then walks him in from there.
    Near(line);
    Go(line);
}

void Scene::Go(const Line& line) {
    if (waits)
        Lower();
    else
        Reveal();
    Actor& actor = Present(line, line.Word(0));
    // He gets up before he walks, so this has to be written ahead of the GoToAction.
    Pose(line.Word(0), "");
    // Worked out from where he stood, so "Pim goes Pim+1,0" is one step to the right. From now on
    // he counts as being at the goal, even if & lets the scene run on while he walks.
    actor.at = Where(line, line.Word(2));
    Add("GoToAction")
        .Text("characterName", line.Word(0))
        .Text("target", actor.at.Text())
        .Number("speed", SpeedOf(line.Word(1)))
        .Number("directionToLookAfter", Inwards(actor.at));
}

void Scene::Leave(const Line& line) {
    Lower();
    if (line.Word(0) == Heroine) line.Fail("she stays, at least until Thursday");
    // A copy, since he is taken out of the cast at the end. Without a goal he walks to the nearest
    // waypoint that isn't seen.
    const Actor actor = Present(line, line.Word(0));
    Pose(line.Word(0), "");
    Add("GoToAndDeleteAction")
        .Text("characterName", line.Word(0))
        .Number("speed", SpeedOf(line.Word(1)))
        .Text("target", (line.Word(2).empty() ? Offstage(actor.at) : Where(line, line.Word(2))).Text());
    if (waits) Add("PauseAction").Number("duration", 0.6);
    cast.erase(line.Word(0));
}

void Scene::Face(const Line& line) {
    const std::string way = line.Word(2);
    const double x = Present(line, line.Word(0)).at.x;
    // Either a side or something to look at; what is straight above or below him counts as right.
    const bool left = way == "left" || (way != "right" && Where(line, way).x < x);
    Add("SetDirectionAction").Text("characterName", line.Word(0)).Number("direction", left ? Left : Right);
}

void Scene::Sit(const Line& line) {
    Present(line, line.Word(0));
    Pose(line.Word(0), line.Word(1) == "sits" ? "sit" : line.Word(1) == "squats" ? "squat" : "");
}

void Scene::Act(const Line& line) {
    Reveal();
    Present(line, line.Word(0));
    // The scene goes on while the gesture ends.
    Begin("AnimationAction")
        .Text("characterName", line.Word(0))
        .Text("animation", *GestureOf(line.Word(1)))
        .Number("directionToLook", AsItIs);
    // The gesture itself isn't waited for; this shorter pause stands in for it, and with & there
    // is none.
    if (waits) Add("PauseAction").Number("duration", 0.8);
}

void Scene::Hold(const Line& line) {
    const Actor& person = Present(line, line.Word(0));
    // At a height of 73.5 the size is 1, at 70 it is 1.203. There somebody 1.45 tall holds the
    // thing at 1.45 * 1.203 + 0.45 = 2.19 above the feet.
    const double size = 1 + 0.058 * (73.5 - person.at.y); // who stands nearer looks larger
    const double height = HeightOf(line.Word(0)) - (person.pose == "squat" ? 0.35 : 0);
    Prop(line, line.Word(2), person.at + Point{0, height * size + 0.45});
}

} // namespace pack::story
