/*
 * Ties story types to the names under which Classes knows them. Actions, conditions and journey
 * steps are added through functions of their own, then dialogs, scenelets, quest types and the
 * stage node follow here. The names are plain strings, so the compiler doesn't notice when one no
 * longer fits its type.
 */
#include "story/story_classes.h"

#include "story/actions/catalogue.h"
#include "story/conditions/condition_classes.h"
#include "story/dialogues/character_dialog.h"
#include "story/dialogues/half_figure.h"
#include "story/dialogues/story_windows.h"
#include "story/quests/quest_system.h"
#include "story/quests/quests_database.h"
#include "story/scenarios/action_manager.h"
#include "story/scenarios/action_stage.h"
#include "story/story_steps.h"

void AddStoryClasses() {
    AddActionClasses();
    AddConditionClasses();
    AddStorySteps();
    Classes::Add<CharacterDialog>("CharacterDialog");
    Classes::Add<CharacterDialogueDialog>("CharacterDialogueDialog");
    Classes::Add<CharacterSpineDialog>("CharacterSpineDialog");
    Classes::Add<CutSceneDialog>("CutSceneDialog");
    Classes::Add<StoryPhotoDialog>("StoryPhotoDialog");
    Classes::Add<HalfFigure>("HalfFigure");
    Classes::Add<TweenDialogueScenelet>("TweenDialogueScenelet");
    Classes::Add<SpriteDialogueScenelet>("SpriteDialogueScenelet");
    Classes::Add<MultiSpriteDialogueScenelet>("MultiSpriteDialogueScenelet");

    // This name spells out the namespace with dots, as ActionManager's does, while QuestsDatabase
    // and StageNode go by bare names.
    Classes::Add<Assets::Scripts::Quests::QuestSystem>("Assets.Scripts.Quests.QuestSystem");
    Classes::Add<QuestsDatabase>("QuestsDatabase");
    Classes::Add<Assets::Scripts::Cutscene::ActionManager>("Assets.Scripts.Cutscene.ActionManager");
    Classes::Add<StageNode>("StageNode");
}
