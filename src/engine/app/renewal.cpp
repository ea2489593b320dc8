/*
 * Replaces the whole world by a new one at the same address: Ask only notes the wish, and Do
 * carries it out.
 */
#include "engine/app/renewal.h"

#include "engine/app/app.h"
#include "engine/assets/asset_store.h"
#include "engine/web/last_requests.h"

#include <memory>

namespace engine {

static std::string nextScene;
static Action<> whileNothingLives;

void Renewal::Ask(std::string firstScene, Action<> between) {
    nextScene = std::move(firstScene);
    whileNothingLives = std::move(between);
}

bool Renewal::Do(World& world) {
    if (nextScene.empty()) return false;
    // Copied out, since they end with the old world.
    const auto makeScene = world.makeScene;
    const auto prepareScene = world.prepareScene;
    world.Quit();
    // The world goes before the assets that its objects may refer to.
    std::destroy_at(&world);
    Web::Forget();
    AssetStore::Clear();
    std::construct_at(&world);
    StartEngine(world);
    world.makeScene = makeScene;
    world.prepareScene = prepareScene;
    Guard(nullptr, [] { std::exchange(whileNothingLives, {})(); });
    world.LoadScene(std::exchange(nextScene, {}));
    return true;
}

} // namespace engine
