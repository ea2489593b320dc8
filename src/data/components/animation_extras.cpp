/*
 * Swaps placeholder clips for real ones as an animator enters their states, and looks up sprites
 * by name.
 */
#include "data/components/animation_extras.h"

#include "core/settings/resource_manager.h"

void LazyAnimationLoader::OnStateEnter(engine::Animator& animator, const std::string& state) {
    constexpr std::string_view Blank = "_blank";
    const std::string& wanted = animator.states->states[size_t(animator.states->StateOf(state))].clip;
    // An override that is there already stays, so a loaded clip isn't fetched again.
    if (!wanted.ends_with(Blank) || animator.Overriding(wanted)) return;
    const std::string name = wanted.substr(0, wanted.size() - Blank.size());
    // If nothing is found, the next entry into the state tries again.
    if (const auto clip = ResourceManager::GetResource<engine::AnimationClip>(name)) animator.Override(wanted, clip);
}

Ref<engine::Sprite> AdditionalEmotion::GetSprite(const std::string& spriteName) const {
    const auto found = std::ranges::find_if(spriteArray, [&](const auto& s) { return s && s->Name() == spriteName; });
    return found == spriteArray.end() ? Ref<engine::Sprite>() : *found;
}
