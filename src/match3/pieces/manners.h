#pragma once
#include "engine/animation/curve.h"
#include "match3/kinds/chip.h"

namespace Match3Engine {

// What many kinds of pieces do alike.

// For what takes one hit in each event of the session, and none in the event that made it.
class OncePerEvent {
public:
    // When it comes onto the board.
    void Begin() { Take(); }
    // True the first time that it is asked in an event.
    bool Take();

private:
    int stamp = -1;
};

// ---- Goals

// Like Piece::Report, but what flies is the goal's own picture: the ladybug, not its jar.
bool ReportAsIcon(const Piece& piece, int goalId, Vector3 offset = {});
// Less is left to do for that goal, although nothing counts yet.
void ShowStep(int goalId);
// More of them have come onto the board. Nothing without that goal.
void RaiseGoal(int goalId, int by);
// How many more the goal wants than the board has; as many as can be without that goal.
int StillWanted(int goalId, int onBoard);

// ---- Movement. What was given another place is still seen where it was; these take it the rest of the way.

// `bow` lifts the middle of the way by that share of its length.
Routine Glide(SceneObject* object, float seconds, engine::Ease ease = engine::Ease::Linear, float bow = 0);
Routine GlideAll(const std::vector<Ref<SceneObject>>& objects, float seconds, engine::Ease ease, float bow = 0);
// By its covers too. Answers how long it takes.
float PlayWithCovers(Piece& piece, std::string_view clip);

// It keeps its slot while the clip plays and `linger` longer, and the level isn't judged before it is gone.
void LeaveAfter(Chip& chip, std::string_view clip, float linger = 0);

// How far a picture has to turn whose lower side is where things fall to.
float GravityAngle(const Slot& slot);

} // namespace Match3Engine
