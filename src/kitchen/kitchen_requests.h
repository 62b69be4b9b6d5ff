#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/web_task.h"

// Cooks a recipe so many times.
namespace WebRequestAPI {
WebTask FoodCraft(int32_t recipeID, int32_t craftCount, Callback<> callback);
}  // namespace WebRequestAPI
