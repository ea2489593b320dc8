#pragma once
#include <string>

struct sqlite3;

namespace server {

// Mends an open database that can't be read everywhere: makes its indexes anew, and if that isn't enough, keeps all
// rows that can still be read. The file as it was lies beside it then, as FILE.unreadable. Answers what was done;
// throws if nothing helps.
std::string Rescue(sqlite3* damaged, const std::string& path);

// Copies a database while others use it, as it is at one moment, into one whole file that only its owner may read. An
// older copy there stays beside it: answers where.
std::string BackUp(const std::string& from, const std::string& to);

// Such a copy needs no log. One that lies beside it was left by a valley that crashed before the copy took its place,
// and would be written into it: it goes.
void ForgetOthersLog(const std::string& path);

} // namespace server
