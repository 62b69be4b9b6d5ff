#pragma once

struct DSFacilities;
namespace WebResponse {
struct UserAccount;
}

// Opens a facility on the whale, with its worker if it has one. They are kept in the order in which they were built.
void AddFacility(WebResponse::UserAccount& account, const DSFacilities& facility);
