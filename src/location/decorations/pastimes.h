#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

// Games that figures in the location play. The events of their clips call these.

// Fades away when a scene of the story needs its place, until nobody stands there any more.
class GivesWay : public Component {
public:
    static void Describe(ClassInfo<GivesWay>& c);
    void OnFrame() override;

private:
    bool IsPlaceNeeded() const;
    Vector2 room{2, 1}, offset; // round its object; of people's feet
    float behind = 0;           // so much more of it, there and at its sides, for scenes: nobody sits before them
    bool isAway = false;
};

// A ball that flies from one player to the other, in an arc.
class BallController : public Component {
public:
    static void Describe(ClassInfo<BallController>& c);
    void FirstPlayer();  // throws it from its first place
    void SecondPlayer(); // and back from where it is
    void OnCreated() override { home = Object().LocalPosition(); }

private:
    void Toss(float side);
    float distance = 2, height = 1, seconds = 0.8f;
    Vector3 home;
};

// A player of that game; the ball is the object tagged "Ball".
class Ball : public Component {
public:
    static void Describe(ClassInfo<Ball>& c);
    void TurnFirstPlayer() { ballController->FirstPlayer(); }
    void TurnSecondPlayer() { ballController->SecondPlayer(); }
    void OnStarted() override;

private:
    Ref<BallController> ballController;
};

// A dog lets go of its ball, whose tweens play; then it has it again.
class DogBallAnimation : public Component {
public:
    static void Describe(ClassInfo<DogBallAnimation>& c);
    void DogBallAnim();

private:
    Ref<SceneObject> ball;
    bool isThrown = false;
};

// A chess piece: one of several pictures.
class ChessFigures : public Component {
public:
    static void Describe(ClassInfo<ChessFigures>& c);
    void SetActive(bool isActive); // any one of them, or none
    void OnCreated() override { SetActive(false); }

private:
    std::vector<Ref<SceneObject>> figures;
};

// Makes two moves in turn: takes up a piece and puts it on its square, where it stays for a while.
class ChessPlayer : public Component {
public:
    static void Describe(ClassInfo<ChessPlayer>& c);
    void pickUpChess();
    void putChess();
    void OnStarted() override;
    void OnEnabled() override;

private:
    void BeginMove();

    Ref<SceneObject> hand;
    Ref<ChessFigures> chess;                               // the template
    std::vector<Ref<SceneObject>> positionShess, startPos; // of the two moves
    std::string anim1 = "ChessMove1", anim2 = "ChessMove2";
    bool wait3Sec = false;

    Ref<ChessFigures> pieces[2];
    size_t move = 0;
    bool isMoving = false;
};
