/*
 * Searches the world for the component behind a MonoSingleton, taking the test for its class as a
 * function so that this part needn't be a template.
 */
#include "core/singletons/mono_singleton.h"

Component* FindOnly(const std::type_info& itsClass, bool (*fits)(const Component*), const char* complaint) {
    if (!engine::World::Exists()) return nullptr;
    const std::vector<Component*> found = engine::World::Get().FindAllThat(fits);
    // More than one is only logged; the first is still returned. The type is needed just for its
    // name here.
    if (found.size() > 1)
        Log::Error(complaint + (" went really wrong - there should never be more than 1 " +
                                engine::Classes::Find(itsClass)->Name() + "! Reopening the scene might fix it. "));
    return found.empty() ? nullptr : found.front();
}
