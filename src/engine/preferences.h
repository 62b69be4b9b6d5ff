#pragma once

#include <string>
#include <string_view>

// Settings of this device, by free names. They lie in preferences.txt in the private folder, a line name=value each,
// and every change is on the disk when the call returns. What belongs to one player goes into the player's save file.
namespace Preferences {
int GetInt(std::string_view name, int otherwise = 0);
float GetFloat(std::string_view name, float otherwise = 0);
bool GetBool(std::string_view name, bool otherwise = false);  // kept as 1 or 0
std::string GetText(std::string_view name, std::string_view otherwise = {});

void SetInt(std::string_view name, int value);
void SetFloat(std::string_view name, float value);
void SetBool(std::string_view name, bool value);
void SetText(std::string_view name, std::string_view value);

bool Has(std::string_view name);
void Remove(std::string_view name);
void RemoveAll();
}  // namespace Preferences
