#pragma once

// An event that is over has its last scene, one at a time. False if none still has to.
bool SayGoodbye();
