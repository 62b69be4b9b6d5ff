#include "server/http_front.h"

#include <httplib.h>

#include "common/wire/service_maintenance_config.h"
#include "common/wire/signing.h"
#include "engine/json.h"
#include "server/controls.h"
#include "server/gate.h"

namespace {
constexpr const char* Loopback = "127.0.0.1";
constexpr size_t Threads = 16;  // each open connection keeps one
constexpr size_t LongestBody = 1 << 20;

// Cuts the connection under a request, as a tunnel does to a phone. The library has no way to give no answer.
void HangUp(int peerPort) {
    for (int file = 3; file < 1024; ++file) {
        sockaddr_in peer{};
        socklen_t size = sizeof peer;
        if (getpeername(file, reinterpret_cast<sockaddr*>(&peer), &size) == 0 && peer.sin_family == AF_INET &&
            ntohs(peer.sin_port) == peerPort)
            shutdown(file, SHUT_RDWR);
    }
}
}  // namespace

struct HttpFront::Server : httplib::Server {};

HttpFront::HttpFront(Gate& gate, const Controls& controls)
    : m_controls(controls), m_server(std::make_unique<Server>()) {
    const httplib::Server::Handler answer = [&gate](const httplib::Request& request, httplib::Response& response) {
        const Gate::Reply reply = gate.Answer({.verb = request.method,
                                               .path = request.target.substr(1),
                                               .signature = request.get_header_value(Signing::SecretHeader),
                                               .token = request.get_header_value(Signing::OverlapHeader),
                                               .body = request.body});
        if (reply.isLost) return HangUp(request.remote_port);
        response.status = reply.status;
        if (!reply.key.empty()) response.set_header(Signing::SecretHeader, reply.key);
        response.set_content(reply.body, "application/json");
    };
    m_server->Get(ServiceMaintenanceConfig::Path, [this](const httplib::Request&, httplib::Response& response) {
        response.set_content(Configuration(), "application/json");
    });
    m_server->Get("/api/.*", answer);
    m_server->Post("/api/.*", answer);
    m_server->Put("/api/.*", answer);
    m_server->new_task_queue = [] { return new httplib::ThreadPool(Threads); };
    m_server->set_tcp_nodelay(true);
    m_server->set_payload_max_length(LongestBody);
    m_server->set_keep_alive_max_count(1 << 30);
}

HttpFront::~HttpFront() = default;

int HttpFront::Bind(int port) {
    if (port == 0)
        m_port = std::max(m_server->bind_to_any_port(Loopback), 0);
    else
        m_port = m_server->bind_to_port(Loopback, port) ? port : 0;
    return m_port;
}

void HttpFront::Listen() { m_server->listen_after_bind(); }
void HttpFront::Stop() { m_server->stop(); }

std::string HttpFront::Configuration() const {
    const std::string address = "http://" + std::string(Loopback) + ":" + std::to_string(m_port);
    ServiceMaintenanceConfig config;
    config.MaintainInfo.message = {
        {"eng", "The whale is having its teeth brushed. Please come back soon."},
        {"kor", "고래가 이를 닦고 있어요. 조금 뒤에 다시 와 주세요."},
        {"jpn", "クジラは歯みがき中です。少ししたらまた来てください。"},
        {"chs", "鲸鱼正在刷牙，请稍后再来。"},
        {"cht", "鯨魚正在刷牙，請稍後再來。"},
        {"ger", "Der Wal bekommt gerade die Zähne geputzt. Bitte komm bald wieder."},
        {"fre", "La baleine se fait brosser les dents. Reviens bientôt, s'il te plaît."},
        {"spn", "Le están cepillando los dientes a la ballena. Vuelve pronto, por favor."},
        {"por", "A baleia está escovando os dentes. Volte daqui a pouco."},
        {"rus", "Киту чистят зубы. Загляните чуть позже."},
        {"ind", "Gigi paus sedang disikat. Silakan kembali sebentar lagi."},
        {"itl", "Alla balena stanno lavando i denti. Torna tra poco."},
        {"tha", "วาฬกำลังแปรงฟันอยู่ โปรดกลับมาใหม่ในอีกสักครู่"},
        {"vtn", "Cá voi đang được đánh răng. Hãy quay lại sau nhé."},
    };
    config.StoreDeepLinks = {{ServiceMaintenanceConfig::Market, "market://details?id=com.Korvessa.brinefold"}};
    config.GameDNSList = config.CDNList = {{ServiceMaintenanceConfig::Market, {{"0", address}}}};
    m_controls.Fill(config);
    return WriteJson(config);
}
