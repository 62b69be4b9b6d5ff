#pragma once

#include <functional>
#include <string>

class UIBase;

// Another name for a resident or a child, which costs something.
namespace Renaming {
// Asks for it in place of the screen that shows them. The action comes once the server has written the name down.
void Ask(const std::string& uid, const std::string& present, UIBase& screen,
         std::function<void(const std::string& name)> renamed);
}  // namespace Renaming
