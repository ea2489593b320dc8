#pragma once

// What comes every day: the letter boxes, the neighbours' wishes, and what sleeps beside them. With steps of journeys:
//     wish COLLECT_KEYS        such a wish hangs on the board now; also to expect, and to wait for
//     wish done                the first wish that isn't fulfilled is
//     doors 6                  so many letter boxes were opened, and the next one may be
void AddDailyClasses();
