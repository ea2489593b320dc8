#include "location/decorations/pastimes.h"

#include "engine/animation/animator.h"
#include "engine/animation/tweens.h"
#include "engine/scene/world.h"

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
    CallLater(tweens->Duration({}), [this, mouth = Ref(ball->Parent()), place = ball->LocalPosition()] {
        isThrown = false;
        ball->SetParent(mouth.Get());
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
}

void ChessPlayer::OnStarted() {
    for (size_t i = 0; i < 2; ++i) {
        pieces[i] = Clone(*chess, startPos.at(i).Get());
        pieces[i]->Object().SetActive(true);
    }
    wait3Sec ? CallLater(3, [this] { BeginMove(); }) : BeginMove();
}

void ChessPlayer::BeginMove() {
    pieces[move]->SetActive(true);
    PutPiece(*pieces[move], startPos.at(move));
    Get<engine::Animator>()->SetTrigger(move == 0 ? anim1 : anim2);
}

void ChessPlayer::pickUpChess() { pieces[move]->Object().SetParent(hand.Get()); }

void ChessPlayer::putChess() {
    PutPiece(*pieces[move], positionShess.at(move));
    CallLater(10, [piece = pieces[move]] { piece->SetActive(false); });
    CallLater(6, [this] { BeginMove(); });
    move = 1 - move;
}
