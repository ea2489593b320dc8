/*
 * Registers the UI classes, each under a text name, through Classes::Add. AddUIClasses is the way
 * in: it runs four local lists for windows, HUD, elements and texts, then two registration
 * functions declared elsewhere, and adds one last class itself. The lists pass nothing to each
 * other and keep no state here. Type and name are given separately, so renaming a C++ class leaves
 * its registered name as it was, and the two can differ.
 */
#include "ui/ui_classes.h"

#include "core/scenes/scene_loader.h"
#include "ui/hud/badges/notifications_panel.h"
#include "ui/hud/badges/ui_notification.h"
#include "ui/hud/ui_game_window.h"
#include "ui/layout/controlled_layout.h"
#include "ui/layout/resizers.h"
#include "ui/loading/blackout_screen.h"
#include "ui/loading/fade_manager.h"
#include "ui/loading/loading_screens.h"
#include "ui/loading/loading_widgets.h"
#include "ui/loading/start_screen.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/simple_info_popup.h"
#include "ui/popups/small_dialogs.h"
#include "ui/popups/tooltips.h"
#include "ui/presets/window_presets.h"
#include "ui/progress/progress_bars.h"
#include "ui/tabs/tab_group.h"
#include "ui/text/score_text_view.h"
#include "ui/text/text_effects.h"
#include "ui/text/text_formatters.h"
#include "ui/text/text_styles.h"
#include "ui/widgets/buttons.h"
#include "ui/widgets/effects.h"
#include "ui/widgets/fps_counter.h"
#include "ui/widgets/looks.h"
#include "ui/widgets/scrollbars.h"
#include "ui/widgets/switches.h"
#include "ui/widgets/ui_avatar_mask.h"
#include "ui/widgets/ui_timer.h"
#include "ui/widgets/ui_updater.h"
#include "ui/window_steps.h"
#include "ui/windows/clip_window_animation.h"
#include "ui/windows/dialog_config.h"
#include "ui/windows/dialog_references.h"
#include "ui/windows/lock_window.h"
#include "ui/windows/skin_switch.h"
#include "ui/windows/special_event_dialogs.h"
#include "ui/windows/special_events_reskiner.h"
#include "ui/windows/ui_base_window.h"

// A new entry needs the header that defines its type among the includes above, as well as a name
// of its own. The name is a plain string, so the compiler doesn't notice when it is misspelt.
static void AddWindows() {
    Classes::Add<UIMainController>("UIMainController");
    Classes::Add<BaseDialog>("BaseDialog");
    Classes::Add<DirectReferenceDialog>("DirectReferenceDialog");
    Classes::Add<UIThematicWindowVariants>("UIThematicWindowVariants");
    Classes::Add<DirectABReferenceWindow>("DirectABReferenceWindow");
    Classes::Add<BundleReferenceDialog>("BundleReferenceDialog");
    Classes::Add<SceneletReference>("SceneletReference");
    // Registered apart from SceneletReference; the name of one doesn't stand for the other.
    Classes::Add<SceneletReferenceExtended>("SceneletReferenceExtended");
    Classes::Add<SubscriptionReferenceDialog>("SubscriptionReferenceDialog");
    Classes::Add<UIClipWindowAnimation>("UIClipWindowAnimation");
    Classes::Add<UITweenWindowAnimation>("UITweenWindowAnimation");
    Classes::Add<UIFUEWindowAnimation>("UIFUEWindowAnimation");
    Classes::Add<LockWindow>("LockWindow");
    Classes::Add<SkinSwitchMainUpdater>("SkinSwitchMainUpdater");
    Classes::Add<SkinSwitchUpdater>("SkinSwitchUpdater");
    Classes::Add<SpecialEventDialog>("SpecialEventDialog");
    Classes::Add<BaseDialogEventDialog>("BaseDialogEventDialog");
    Classes::Add<BaseUIPartDialog>("BaseUIPartDialog");
    Classes::Add<UIBaseWindow>("UIBaseWindow");
    Classes::Add<UIPopupWindow>("UIPopupWindow");

    Classes::Add<SimplePopupDialog>("SimplePopupDialog");
    Classes::Add<SuccessDialog>("SuccessDialog");
    Classes::Add<HintDialog>("HintDialog");
    Classes::Add<TabGroup>("TabGroup");
    Classes::Add<ToggleTabGroup>("ToggleTabGroup");
    Classes::Add<AdvancedToggle>("AdvancedToggle");
    Classes::Add<TextTooltipDialog>("TextTooltipDialog");
    Classes::Add<ButtonTooltipDialog>("ButtonTooltipDialog");
    Classes::Add<WaitForConnectionDialog>("WaitForConnectionDialog");
    Classes::Add<FakeDialog>("FakeDialog");
    Classes::Add<FullscreenEffectDialog>("FullscreenEffectDialog");
    Classes::Add<WaitBackgroundDialog>("WaitBackgroundDialog");
    Classes::Add<WaitingDialog>("WaitingDialog");
    Classes::Add<InformationDialog>("InformationDialog");
    Classes::Add<UIInformationData>("UIInformationData");
    Classes::Add<UISimpleInfoPopUp>("UISimpleInfoPopUp");

    Classes::Add<UISceneLoadingScreen>("UISceneLoadingScreen");
    Classes::Add<UIHOLoadingScreen>("UIHOLoadingScreen");
    // The name lacks the UI that the type begins with, unlike the screens around it. Whoever looks
    // this class up has to use the shorter form.
    Classes::Add<UIBundlesLoadingScreen>("BundlesLoadingScreen");
    Classes::Add<UIStartScreenWindow>("UIStartScreenWindow");
    Classes::Add<UIBlackoutScreen>("UIBlackoutScreen");
    Classes::Add<FadeManager>("FadeManager");
    Classes::Add<PreloaderHintElement>("PreloaderHintElement");
    Classes::Add<LoadingRotation>("LoadingRotation");

    Classes::Add<SpecialEventUIElementConfig>("SpecialEventUIElementConfig");
    // The namespaces are part of the name, with dots where C++ has double colons. The type is
    // written in full because the directive below covers only DialogConfig.
    Classes::Add<Dialog::Reskins::SpecialEventsReskiner>("Dialog.Reskins.SpecialEventsReskiner");
    using namespace DialogConfig;
    // The directive above shortens the types but can't reach into strings, so each name still
    // carries its DialogConfig prefix. It holds to the end of this function, and the other lists
    // don't see it. Raito is spelled alike in type and name; to change it in the string would
    // change the registered name.
    Classes::Add<AspectRaitoCondition>("DialogConfig.AspectRaitoCondition");
    Classes::Add<HODifficultyCondition>("DialogConfig.HODifficultyCondition");
    Classes::Add<DialogImageConfig>("DialogConfig.DialogImageConfig");
    Classes::Add<DialogRectTransformConfig>("DialogConfig.DialogRectTransformConfig");
    Classes::Add<DialogHODIfficultyImageConfig>("DialogConfig.DialogHODIfficultyImageConfig");
    Classes::Add<DialogHODifficultyUIElementConfig>("DialogConfig.DialogHODifficultyUIElementConfig");
    Classes::Add<DialogConfigElement>("DialogConfig.DialogConfigElement");
}

// The HUD's classes, in the same form as the windows: type in the angle brackets, name in the
// string.
static void AddHUD() {
    Classes::Add<UIGameWindow>("UIGameWindow");
    Classes::Add<UIEnergyElement>("UIEnergyElement");
    Classes::Add<UIPinkEnergyElement>("UIPinkEnergyElement");
    Classes::Add<UIKeysElement>("UIKeysElement");
    Classes::Add<UIStarsElement>("UIStarsElement");
    Classes::Add<UIAdditionalHUDElement>("UIAdditionalHUDElement");
    Classes::Add<CrossCurrencyUpdater>("CrossCurrencyUpdater");
    // The whole chain of namespaces goes into the name, so the class name alone isn't what is
    // registered. It is the only entry of this list with such a prefix.
    Classes::Add<Palmcrest::UI::HUD::Elements::UISceneSwitchButton>("Palmcrest.UI.HUD.Elements.UISceneSwitchButton");
    Classes::Add<BarsOfEnergyToEnergyAmount>("BarsOfEnergyToEnergyAmount");
    Classes::Add<UICoinsBalanceDisplay>("UICoinsBalanceDisplay");
    Classes::Add<UITrackElement>("UITrackElement");
    Classes::Add<UINotification>("UINotification");
    Classes::Add<FortuneWheelNotification>("FortuneWheelNotification");
    Classes::Add<EnergyOfferLabelNotification>("EnergyOfferLabelNotification");
    Classes::Add<UINotificationsPanel>("UINotificationsPanel");
    Classes::Add<UIMailNotificationElement>("UIMailNotificationElement");
    Classes::Add<UIHeartsNotificationElement>("UIHeartsNotificationElement");
    // This and the next two names begin alike but belong to three types with an entry each.
    Classes::Add<UISaleNotificationContainer>("UISaleNotificationContainer");
    Classes::Add<UISaleNotificationElement>("UISaleNotificationElement");
    Classes::Add<UISaleNotificationWithTimeElement>("UISaleNotificationWithTimeElement");
}

static void AddElements() {
    Classes::Add<UITweenMoveAnimation>("UITweenMoveAnimation");
    Classes::Add<UITweenMoveAnimationWithAlpha>("UITweenMoveAnimationWithAlpha");
    Classes::Add<UIElementGroupAnimation>("UIElementGroupAnimation");
    Classes::Add<UITweenElementAnimation>("UITweenElementAnimation");

    Classes::Add<UIAnchor>("UIAnchor");
    // No using directive helps in this list, so the namespace stands in the type as well as in the
    // name, here and for the grid.
    Classes::Add<ControlledLayout::UIControlledLayout>("ControlledLayout.UIControlledLayout");
    Classes::Add<ControlledLayout::UIControlledGrid>("ControlledLayout.UIControlledGrid");
    Classes::Add<UIImageResizer>("UIImageResizer");
    Classes::Add<UISceneletResizer>("UISceneletResizer");
    Classes::Add<UIDialogScaler>("UIDialogScaler");
    Classes::Add<UICanvasScaler>("UICanvasScaler");
    Classes::Add<UIElementScaler>("UIElementScaler");
    Classes::Add<UIImageWithAnchor>("UIImageWithAnchor");

    // The bars and their parts are types of their own, and each has its entry; registering a bar
    // here doesn't register the part that goes with it.
    Classes::Add<UIProgressBar>("UIProgressBar");
    Classes::Add<UIProgressBarWithInfo>("UIProgressBarWithInfo");
    Classes::Add<UIProgressBarWithCustomParts>("UIProgressBarWithCustomParts");
    Classes::Add<UIProgressBarSimple>("UIProgressBarSimple");
    Classes::Add<UIProgressBarWithParts>("UIProgressBarWithParts");
    Classes::Add<UIProgressBarPart>("UIProgressBarPart");
    Classes::Add<UIDailyBonusProgressBarPart>("UIDailyBonusProgressBarPart");

    // Written Ui with a small i, where the entries after it have UI; the string follows the type.
    Classes::Add<UiTimer>("UiTimer");
    Classes::Add<UISpriteLoader>("UISpriteLoader");
    Classes::Add<UISpriteVariants>("UISpriteVariants");
    Classes::Add<UIColorGroup>("UIColorGroup");
    Classes::Add<UIViewToBlackWhite>("UIViewToBlackWhite");
    Classes::Add<UIImageGrayscale>("UIImageGrayscale");
    Classes::Add<ScrollbarSizeCorrector>("ScrollbarSizeCorrector");
    // ScrollBar has a capital B here but a small one in the entry above.
    Classes::Add<ScrollBarFix>("ScrollBarFix");
    Classes::Add<CutOutImage>("CutOutImage");
    Classes::Add<SpritesGroup>("SpritesGroup");
    Classes::Add<UISwitcher>("UISwitcher");
    Classes::Add<UICanvasGroupAlpha>("UICanvasGroupAlpha");
    Classes::Add<SceneletActivator>("SceneletActivator");
    Classes::Add<UIThematicWindowStyle>("UIThematicWindowStyle");
    Classes::Add<UIDragHandler>("UIDragHandler");
    Classes::Add<UIDisabler>("UIDisabler");
    Classes::Add<UILanguageButton>("UILanguageButton");
    Classes::Add<UIInformationButton>("UIInformationButton");
    Classes::Add<TapBeside>("TapBeside");
    Classes::Add<ParticleEffectFinishedCallback>("ParticleEffectFinishedCallback");
    Classes::Add<Wheel>("Wheel");
    Classes::Add<UIAvatarMask>("UIAvatarMask");
    Classes::Add<SpineAnimatorController>("SpineAnimatorController");
    // The C at the end belongs to the type and to the name alike.
    Classes::Add<FpsCounterC>("FpsCounterC");
}

// ITextFormatter has no entry, since its Format is pure virtual and no object of it can exist.
// TextStyleBase has none either; its own ApplyStyle does nothing. FormatTextSetter is neither an
// asset nor a component and isn't listed.
static void AddTexts() {
    Classes::Add<StaticTextFormatter>("StaticTextFormatter");
    Classes::Add<LocalizedTextFormatter>("LocalizedTextFormatter");
    // Devide is the spelling in both places, and a corrected string would be another name.
    Classes::Add<DevideTextFormatter>("DevideTextFormatter");
    Classes::Add<ArchedText>("ArchedText");
    Classes::Add<CustomGradient>("CustomGradient");
    Classes::Add<UIEndLevelScoreTextView>("UIEndLevelScoreTextView");
    Classes::Add<UIEndLevelRoyalRushScoreTextView>("UIEndLevelRoyalRushScoreTextView");
    Classes::Add<TimeTextFormatter>("TimeTextFormatter");
    Classes::Add<MinutesTextFormatter>("MinutesTextFormatter");
    Classes::Add<LocalizedTimeTextFormatter>("LocalizedTimeTextFormatter");
    // Despite its name this is a component and no ITextFormatter, so a reference to a formatter
    // can't hold it.
    Classes::Add<UITextFormatter>("UITextFormatter");
    Classes::Add<TextStyleBold>("TextStyleBold");
    Classes::Add<TextStyleLowercase>("TextStyleLowercase");
    // This and the next type both have a field called color, but this one sets the outline's and
    // the next one the text's own.
    Classes::Add<TextStyleOutline>("TextStyleOutline");
    Classes::Add<TextStyleColor>("TextStyleColor");
    Classes::Add<TextStyleFontSize>("TextStyleFontSize");
    Classes::Add<TextStyleGradient>("TextStyleGradient");
    // In a list of styles its place matters: switched off and put after a gradient, it clears the
    // corners that the gradient has just set.
    Classes::Add<TextStyleEnableGradient>("TextStyleEnableGradient");
    Classes::Add<TextStyleArabicAlignment>("TextStyleArabicAlignment");
    // TextStyleFontAssetBundle is only an alias of this type and gets no name of its own.
    Classes::Add<TextStyleFontAsset>("TextStyleFontAsset");
    // Not interchangeable with the entry above: until its bundle is loaded it leaves the text
    // alone, where the other puts the fallback font on.
    Classes::Add<TextStyleBundleFontAsset>("TextStyleBundleFontAsset");
    Classes::Add<TextStyleLocalizedFontAsset>("TextStyleLocalizedFontAsset");
    // Its lists refer to TextStyleBase, so the styles registered above can stand in them, and so
    // can another of its own kind.
    Classes::Add<TextStyleLocalized>("TextStyleLocalized");
    Classes::Add<TextStyleComponent>("TextStyleComponent");
    // Applies its style whenever it is enabled, without asking applyOnAwake; the plain component
    // does so by itself only at creation and with that flag set.
    Classes::Add<LocalizedTextStyleComponent>("LocalizedTextStyleComponent");
    Classes::Add<TextSpacingFixComponent>("TextSpacingFixComponent");
}

// The one function here that other files can call. Nothing records that it has run, so a second
// call would go through all registrations again.
void AddUIClasses() {
    AddWindows();
    AddHUD();
    AddElements();
    AddTexts();
    // This and the presets below come from included headers and keep their own lists, so their
    // classes aren't to be added here.
    AddWindowSteps();
    UIPresets::AddWindowPresets();
    Classes::Add<UIUpdater>("UIUpdater");
}
