#pragma once
#include <string_view>

namespace engine::Web {

// At the end of the process: waits for requests to an address that ends like this, and for what their answers send, but
// no longer than that. Nobody is there any more for other answers.
void Finish(std::string_view address, double seconds);
// What is on its way still gets there, but nobody hears of the answers.
void Forget();

} // namespace engine::Web
