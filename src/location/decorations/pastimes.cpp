/*
 * Runs the idle games of a location and clears their places for story scenes. Clip events call the
 * registered methods, which move a ball or a chess piece in step with the figures, while tweens
 * and delayed calls do the rest. GivesWay works apart from them and checks the characters'
 * positions every frame. The chess player keeps itself going: each piece put down schedules the
 * next move.
 */
#include "location/decorations/pastimes.h"

#include "core/game/game_controller.h"
#include "engine/animation/animator.h"
#include "engine/animation/tweens.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"
#include "location/characters/characters_controller.h"
#include "location/story_state.h"

void GivesWay::Describe(ClassInfo<GivesWay>& c) {
    c.Base<Component>();
    c.Needs<engine::FadeGroup>();
    FIELDS(c, room, offset, behind);
}

bool GivesWay::IsPlaceNeeded() const {
    const bool isScene = StoryState::IsScenarioRunning();
    // Only a running scene can send it away, but once away it stays so after the scene until the
    // place is empty.
    if (!isAway && !isScene) return false;
    const Vector2 middle = Object().Position().XY() + offset;
    const float more = isScene ? behind : 0;
    // The addition is split between the two sides but goes wholly to the far end of y: with a room
    // of 2 by 1 and 1 more, the place reaches 1.5 to each side, 0.5 down and 1.5 up.
    const Rect place{middle.x - (room.x + more) / 2, middle.y - room.y / 2, room.x + more, room.y + more};
    return std::ranges::any_of(Game()->Characters()->GetAllCharacters(), [&](const auto& each) {
        return each.second && each.second->Object().IsActive() && place.Contains(each.second->GetPosition().XY());
    });
}

void GivesWay::OnFrame() {
    const bool isNeeded = IsPlaceNeeded();
    // The fade starts only when the answer changes; otherwise each frame would begin it anew.
    if (std::exchange(isAway, isNeeded) == isNeeded) return;
    const auto picture = Get<engine::FadeGroup>();
    engine::Tween::Kill(picture);
    engine::Tween::Fade(picture, isNeeded ? 0 : 1, 0.3f);
}

void BallController::Describe(ClassInfo<BallController>& c) {
    c.Base<Component>();
    FIELDS(c, distance, height, seconds);
    METHODS(c, FirstPlayer, SecondPlayer);
}

void BallController::FirstPlayer() {
    Object().SetLocalPosition(home);
    Toss(1);
}

void BallController::SecondPlayer() { Toss(-1); }

void BallController::Toss(float side) {
    engine::Tween::Kill(this);
    const auto fly = [this, side, from = Object().LocalPosition()](float t) {
        // The factor 4 makes the arc peak at exactly the height: halfway, 4 * 0.5 * 0.5 is 1.
        // Height counts from the first place, so throws don't add up in y.
        Object().SetLocalPosition({from.x + side * distance * t, home.y + 4 * height * t * (1 - t), home.z});
    };
    engine::Tween::Number(0, 1, seconds, fly).Ease(engine::Ease::Linear).Target(this);
}

void Ball::Describe(ClassInfo<Ball>& c) {
    c.Base<Component>();
    METHODS(c, TurnFirstPlayer, TurnSecondPlayer);
}

void Ball::OnStarted() {
    if (const auto ball = engine::World::Get().FindTagged("Ball")) ballController = ball->Get<BallController>();
}

void DogBallAnimation::Describe(ClassInfo<DogBallAnimation>& c) {
    c.Base<Component>();
    FIELDS(c, ball);
    METHODS(c, DogBallAnim);
}

void DogBallAnimation::DogBallAnim() {
    if (!ball || std::exchange(isThrown, true)) return;
    const auto tweens = ball->Get<engine::Tweens>();
    // The parent and place are noted before the ball is moved out below, since they are what it
    // returns to. Until then isThrown turns further calls away.
    CallLater(tweens->Duration({}), [this, mouth = Ref(ball->Parent()), place = ball->LocalPosition()] {
        isThrown = false;
        ball->SetParent(mouth.Get(), engine::Keep::Local);
        ball->SetLocalPosition(place);
    });
    ball->SetParent(Object().Parent());
    tweens->Renew();
    tweens->Restart({});
}

// ---- Chess

void ChessFigures::Describe(ClassInfo<ChessFigures>& c) {
    c.Base<Component>();
    FIELDS(c, figures);
}

void ChessFigures::SetActive(bool isActive) {
    // An index past the end matches no figure, so all of them are hidden.
    const size_t shown = isActive ? size_t(Random::Range(0, int(figures.size()))) : figures.size();
    for (size_t i = 0; i < figures.size(); ++i) figures[i]->SetActive(i == shown);
}

void ChessPlayer::Describe(ClassInfo<ChessPlayer>& c) {
    c.Base<Component>();
    FIELDS(c, hand, chess, positionShess, startPos, anim1, anim2, wait3Sec);
    METHODS(c, pickUpChess, putChess);
}

static void PutPiece(ChessFigures& piece, const Ref<SceneObject>& place) {
    piece.Object().SetParent(place.Get());
    piece.Object().SetLocalPosition({});
    piece.Object().SetLocalAngles({});
    piece.Object().SetLocalScale({1, 1, 1}); // a turning hand has distorted it a little
}

void ChessPlayer::OnStarted() {
    for (size_t i = 0; i < 2; ++i) {
        pieces[i] = Clone(*chess, startPos.at(i).Get());
        pieces[i]->Object().SetActive(true);
    }
    if (wait3Sec)
        CallLater(3, [this] { BeginMove(); });
    else
        BeginMove();
}

// Whoever was sent away in the middle of a move makes it again.
void ChessPlayer::OnEnabled() {
    if (isMoving) CallLater(0, [this] { BeginMove(); });
}

void ChessPlayer::BeginMove() {
    // This is set even if the object is inactive, so that OnEnabled knows there is a move to make
    // again.
    isMoving = true;
    if (!IsActive()) return;
    pieces[move]->SetActive(true);
    // An interrupted move may have left the piece in the hand, so it goes back to its start first.
    PutPiece(*pieces[move], startPos.at(move));
    Get<engine::Animator>()->SetTrigger(move == 0 ? anim1 : anim2);
}

void ChessPlayer::pickUpChess() { pieces[move]->Object().SetParent(hand.Get()); }

void ChessPlayer::putChess() {
    isMoving = false;
    PutPiece(*pieces[move], positionShess.at(move));
    // The piece is captured itself because move changes below. It is needed again only after two
    // waits of 6 seconds, so hiding it after 10 comes before its next turn.
    CallLater(10, [piece = pieces[move]] { piece->SetActive(false); });
    CallLater(6, [this] { BeginMove(); });
    move = 1 - move;
}
