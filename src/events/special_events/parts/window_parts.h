#pragma once
#include "events/special_events/special_event_item.h"

struct UISpecialEventParams;

// Scenes and windows with which an event introduces itself and says goodbye. A scene is that of a quest, by its id.
// What opens by itself asks the garden first. InitialCutscenePart, StartCutScenePart and StartWindowEventPart keep the
// same bit of the event's record: an event has one of them.

class CutScenePart : public EventPart {
public:
    static void Describe(ClassInfo<CutScenePart>& c);
    std::string questIdToStart;
    virtual void PlayCutScene(); // starts the quest
    // As soon as the garden has time for it. Calls back when it is over; with false, at once, if there is none.
    static void PlayCutSceneQueued(const std::string& questId, Action<bool> callback);

protected:
    // In the queue of windows.
    static void OpenCutSceneDialog(const std::string& questId, Action<> onSeen);
};

// Opens the event. Until it was seen, the event hasn't introduced itself.
class InitialCutscenePart : public CutScenePart {
public:
    static void Describe(ClassInfo<InitialCutscenePart>& c);
    std::string firstQuestIdToStart; // for who meets this kind of event for the first time
    bool isOpenEventPopup = false;   // and then its window
    bool IsViewed = false;
    void OnComplete();
    void Open(bool withPopup); // the player taps the event's icon before it has introduced itself

    void StartEvent() override { IsViewed = isPlaying = false; }
    void OnGameEvent(const GameEventArgs& args) override;
    void Keep(EventRecord& record) override;
    bool IsFueCompleted() const override { return IsViewed; }
    void PlayCutScene() override;

private:
    bool isPlaying = false;
};

// Comes when the event is over.
class EndCutscenePart : public CutScenePart {
public:
    static void Describe(ClassInfo<EndCutscenePart>& c);
    std::string firstQuestIdToStart;
    bool isOpenEventPopup = false;
    bool IsCutSceneViewed = false;
    void OnComplete();
    virtual void GameEventInvoke(); // something happened that may be its moment

    void StartEvent() override { IsCutSceneViewed = false; }
    void EndEvent() override { IsCutSceneViewed = false; }
    void ResetEvent() override { IsCutSceneViewed = false; }
    void OnGameEvent(const GameEventArgs& args) override;
    void Keep(EventRecord& record) override;
    bool IsCompleted() const override { return IsCutSceneViewed; }
    void PlayCutScene() override;

private:
    bool isPlaying = false;
};

// The same at the very end of the event, wherever the player is.
class FinishCutscenePart : public CutScenePart {
public:
    void EndEvent() override { PlayCutScene(); }
    void PlayCutScene() override;
};

// Comes once, after the next quest or level.
class StartCutScenePart : public CutScenePart {
public:
    static void Describe(ClassInfo<StartCutScenePart>& c);
    bool IsNeedToShowPopupWindow = false; // after it
    void OnGameEvent(const GameEventArgs& args) override;
    void Keep(EventRecord& record) override;

private:
    void OnSeen(bool hasPlayed);
    bool isStarted = false, isPlaying = false;
};

// Introduces the event by a window, once.
class StartWindowEventPart : public EventPart {
public:
    static void Describe(ClassInfo<StartWindowEventPart>& c);
    void OnGameEvent(const GameEventArgs& args) override;
    void Keep(EventRecord& record) override;
    bool IsFueCompleted() const override { return isStarted; }
    void Open();

private:
    std::string window; // its id
    bool isStarted = false, isOpen = false;
};

// A window that others may open for the event.
class WindowEventPart : public EventPart {
public:
    static void Describe(ClassInfo<WindowEventPart>& c);
    bool CanOpenWindowWithParams(const UISpecialEventParams& params) const;
    void OpenWindow(const UISpecialEventParams& params) const;
    void CloseWindow() const;

private:
    std::string window;                   // its id
    std::vector<std::string> invokerKeys; // who may
};
