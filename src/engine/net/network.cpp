/*
 * Answers whether an address can be reached, judging by a pretended state, the form of the address
 * and the network interfaces; nothing is sent to find out. Reaches looks at the interfaces last,
 * and the pretence of being off overrules the rest. The delay is only kept here for others to
 * read.
 */
#include "engine/net/network.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

#include "engine/time.h"
#include "engine/world.h"

namespace {
struct Pretence {
    bool isOff = false;
    double delay = 0;
};
Pretence s_pretence;
[[maybe_unused]] const bool s_isReset = (World::AddReset([] { s_pretence = {}; }), true);

std::string_view HostOf(std::string_view address) {
    if (const size_t scheme = address.find("://"); scheme != address.npos) address.remove_prefix(scheme + 3);
    address = address.substr(0, address.find('/'));
    return address.starts_with('[') ? address.substr(1, address.find(']') - 1) : address.substr(0, address.find(':'));
}

bool IsThisMachine(std::string_view host) { return host == "localhost" || host == "::1" || host.starts_with("127."); }

bool LooksConnected() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return true;  // it can't tell, and requests will
    constexpr unsigned Ready = IFF_UP | IFF_RUNNING;
    bool isConnected = false;
    for (const ifaddrs* each = all; each; each = each->ifa_next) {
        const int family = each->ifa_addr ? each->ifa_addr->sa_family : AF_UNSPEC;
        isConnected |= (family == AF_INET || family == AF_INET6) && (each->ifa_flags & Ready) == Ready &&
                       !(each->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(all);
    return isConnected;
}

// Asked every frame, it looks once a second.
bool IsConnected() {
    static bool isConnected = true;
    static double due = 0;
    // The second condition notices a clock that went back: with due at 101 and the time at 3, 101
    // exceeds 4, so it looks again instead of keeping the old answer for 98 seconds.
    if (Time::Running() < due && due <= Time::Running() + 1) return isConnected;
    due = Time::Running() + 1;
    return isConnected = LooksConnected();
}
}  // namespace

bool Network::Reaches(std::string_view address) {
    return !s_pretence.isOff && (!SocketOf(address).empty() || IsThisMachine(HostOf(address)) || IsConnected());
}

std::string_view Network::SocketOf(std::string_view address) {
    constexpr std::string_view Begin = "http://unix:";
    if (!address.starts_with(Begin)) return {};
    address.remove_prefix(Begin.size());
    const size_t end = address.find(':');
    // Without a colon after the path the address counts as one without a socket.
    return end == address.npos ? "" : address.substr(0, end);
}

void Network::SetOff(bool off) { s_pretence.isOff = off; }
bool Network::IsOff() { return s_pretence.isOff; }

void Network::SetDelay(double seconds) { s_pretence.delay = seconds; }
double Network::Delay() { return s_pretence.delay; }
