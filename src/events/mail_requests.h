#pragma once

#include <cstdint>
#include <string>

#include "net/web_task.h"

enum class MailGetRewardType : int32_t;

// What is in a daily mail, and in a letter of the server.
namespace WebRequestAPI {
WebTask GetRewardedMail(int32_t mailID, MailGetRewardType type);
WebTask GetAttachedItems(const std::string& mailID, MailGetRewardType type);
}  // namespace WebRequestAPI
