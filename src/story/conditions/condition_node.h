#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

namespace engine {
class Sprite;
}
class Condition;

// A small piece of content with a behaviour of its own: a condition, a part of an event, a step of a tutorial. As an
// asset it is shared by all who name it; whoever keeps a state in one works on a clone.
class Node : public engine::Asset {
public:
    Shared<Node> Clone() const;
};

// How a value has to stand to a threshold.
enum class CompareType { GreaterOrEqual, Equal, Less, Greater };
enum class ComparerType { Equal, GreaterEqual, LessEqual, Greater, Less };
void Describe(EnumNames<CompareType>& names);
void Describe(EnumNames<ComparerType>& names);
bool Compare(int value, CompareType how, int threshold);
bool Compare(int value, ComparerType how, int threshold);

// One question to the game's state. Nothing asks by itself: Update looks anew, and GetState is false until it has. The
// kinds, named in content as {"class": "KeysEarnedConditionNode", "amountToEarn": 12}, lie in the files beside this
// one; each says its fields and its Answer, and has a row in condition_classes.cpp.
class ConditionNode : public Node {
public:
    static void Describe(ClassInfo<ConditionNode>& c) { c.Base<Node>(); }
    virtual void Update() { state = Answer(); }
    virtual bool GetState() const { return state; }
    bool Ask() {
        Update();
        return GetState();
    }

protected:
    virtual bool Answer() { return state; }

private:
    bool state = false;
};

// A whole condition in the place of one node; none always holds.
class ConditionNodeWithCondition : public ConditionNode {
public:
    static void Describe(ClassInfo<ConditionNodeWithCondition>& c);
    Ref<Condition> condition;

protected:
    bool Answer() override;
};

// Tells the player what unlocks something.
class EventUnlockerNodeBase : public Node {
public:
    virtual std::string GetInfoText() const = 0;
    virtual Ref<engine::Sprite> GetSprite() const = 0;
};
