#pragma once
#include "names.h"

#include <optional>

namespace pack::story {

// Turns the lines of one quest's scene into actions. It keeps in mind who stands where and whether words are on the
// screen, and adds what a writer shouldn't have to think of: the fades, the panel's coming and going, turning to the
// middle, standing up at the end.
class Scene {
public:
    struct Group {
        double west = INFINITY, east = -INFINITY; // from where to where people stand
        bool IsEmpty() const { return west > east; }
        void Add(double x);
    };
    // Who is seen while somebody speaks, between one move of the camera and the next.
    struct Shot : Group {
        Group upright{};                          // also those who are silent, near the middle
        std::map<std::string, double> speakers{}; // and where they stand
        bool hasWords = false;
    };
    // What a rehearsal told of the shots keeps the half-figures off the people.
    Scene(Names& names, std::string quest, std::vector<Shot> rehearsed = {});
    const std::vector<Shot>& Shots() const { return shots; }
    void Play(const Line& line);
    void Prepare(const std::string& atlas) { atlases.insert(atlas); } // is read before the scene begins
    // The scene is over; `last` happens before the garden is the player's again.
    std::vector<Record> End(const Line& head, const std::vector<Record>& last);

private:
    struct Actor {
        Point at;
        std::string pose{}; // the clip that he holds
        bool hides = false;
    };
    using Verb = void (Scene::*)(const Line&);

    // ---- Lines that begin with a word of their own
    void Cut(const Line& line);
    void Camera(const Line& line);
    void ChangeGarden(const Line& line);
    void Finish(const Line& line);
    void Choose(const Line& line);
    void Light(const Line& line);
    void Show(const Line& line);
    void Throw(const Line& line);
    void Put(const Line& line);
    void Move(const Line& line);
    void Take(const Line& line);
    void Effect(const Line& line);
    void Sound(const Line& line);
    void Wait(const Line& line);
    void Comic(const Line& line);
    void Friend(const Line& line);
    void Room(const Line& line);
    void Do(const Line& line);
    void Narrate(const Line& line);

    // ---- Lines that begin with a person
    void Say(const Line& line);
    void Near(const Line& line);
    void Come(const Line& line);
    void Appear(const Line& line);
    void Hide(const Line& line);
    void Go(const Line& line);
    void Leave(const Line& line);
    void Face(const Line& line);
    void Sit(const Line& line);
    void Act(const Line& line);
    void Hold(const Line& line);

    // ---- What the lines have in common
    Record& Add(std::string_view itsClass);   // waited for, unless the line says otherwise
    Record& Begin(std::string_view itsClass); // never waited for
    void Reveal();                            // the cut's darkness lifts
    void Lower();                             // the panel makes room
    void EndDialogue();                       // and skipping stops here
    void ClearThings();
    struct Look {
        Point target; // of the camera
        double zoom = 1;
        bool isBare = false; // no words stand before it
    };
    void Frame(Point middle, double wantedZoom); // begins a shot
    void FrameUpright(const Shot& shot);
    void NoteWhoIsNear();
    Look Wide() const;
    void Glide(Look wide, Look narrow);
    Record& Words(const std::string& key);
    void Prop(const Line& line, const std::string& name, Point from, std::optional<Point> to = {});
    void Pose(const std::string& person, const std::string& clip);
    Actor& Present(const Line& line, const std::string& person);
    Point Where(const Line& line, const std::string& word, double height = 0);
    Point Offstage(Point near) const;
    int Inwards(Point at) const;
    static Record Placed(Record record, const std::string& person, Point at, int direction);

    Names& names;
    std::string quest;
    std::vector<Change> changes; // that haven't happened yet
    std::vector<Record> actions;
    std::set<std::string> atlases;

    Point place, view; // where the camera is, as people's feet
    double zoom = 1, askedZoom = 1;
    double askedMiddle = 0;
    Look upright; // what a screen shows that is higher than wide
    std::vector<Shot> rehearsed, shots;
    bool isFreeLeft = true, isFreeRight = true; // half-figures hide nobody on that side
    std::string speaksLeft;                     // where both are free
    std::map<std::string, Actor> cast;
    std::map<std::string, std::string> onSide; // whose half-figure is there
    std::map<std::string, size_t> props;       // by their places, the actions of those that stay if words come next
    size_t lookAtIt = 0;                       // the pause after one that was held up last
    bool waits = true, isDark = false, hasPanel = false, inDialogue = false, hasThings = false;
};

// What a gesture's word is called among a figure's clips, or none.
std::optional<std::string> GestureOf(std::string_view verb);

} // namespace pack::story
