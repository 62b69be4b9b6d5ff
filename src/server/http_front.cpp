/*
 * Turns HTTP requests into those of the Gate and its replies back into HTTP, and tells games in a
 * configuration which address to use. The paths are set up when it is made. Then comes either Bind
 * or TakeSocket, which also sets the address that the configuration names, and after that Listen.
 */
#include "server/http_front.h"

#include "common/wire/service_maintenance_config.h"
#include "common/wire/signing.h"
#include "engine/json.h"
#include "server/controls.h"
#include "server/fair_server.h"
#include "server/reception.h"

namespace {
constexpr const char* Loopback = "127.0.0.1";
// 1 << 20 is 1,048,576 bytes, or one mebibyte.
constexpr size_t LongestBody = 1 << 20;
}  // namespace

HttpFront::HttpFront(Reception& reception, const Controls& controls)
    : m_controls(controls), m_server(std::make_unique<FairServer>(LongestBody)) {
    m_server->Serve(ServiceMaintenanceConfig::Path,
                    [this](const httplib::Request&, const std::string&, httplib::Response& response) {
                        response.set_content(Configuration(), "application/json");
                    });
    m_server->Serve(
        "/api/.*", [&reception](const httplib::Request& request, const std::string& body, httplib::Response& response) {
            // The target is the path as it was sent, with its query, and loses its slash here:
            // "/api/x" becomes "api/x". A header that isn't there gives an empty text, which the
            // Gate takes for an unsigned request or an unknown token.
            const Gate::Reply reply = reception.Answer({.verb = request.method,
                                                        .path = request.target.substr(1),
                                                        .signature = request.get_header_value(Signing::SecretHeader),
                                                        .token = request.get_header_value(Signing::OverlapHeader),
                                                        .mark = request.get_header_value(Signing::MarkHeader),
                                                        .proof = request.get_header_value(Signing::ProofHeader),
                                                        .body = body});
            // Leaves before anything is put into the response, as the game shall not get any of
            // it.
            if (reply.isLost) return FairServer::HangUp();
            response.status = reply.status;
            if (!reply.key.empty()) response.set_header(Signing::SecretHeader, reply.key);
            if (!reply.signIn.empty()) response.set_header(Signing::SignInHeader, reply.signIn);
            response.set_content(reply.body, "application/json");
        });
    // Comes last because it fits every path, and would otherwise take the requests meant for the
    // two above.
    m_server->Serve(
        ".*", [](const httplib::Request&, const std::string&, httplib::Response& response) { response.status = 404; });
}

// Stands here and not in the header, where FairServer is merely declared: unique_ptr needs the
// whole class to delete it.
HttpFront::~HttpFront() = default;

int HttpFront::Bind(int port) {
    if (port == 0)
        port = std::max(m_server->bind_to_any_port(Loopback), 0);
    else if (!m_server->bind_to_port(Loopback, port))
        port = 0;
    m_server->ListenToMany();
    m_address = "http://" + std::string(Loopback) + ":" + std::to_string(port);
    return port;
}

void HttpFront::TakeSocket(int socket, std::string address) {
    m_server->TakeSocket(socket);
    m_address = std::move(address);
}

void HttpFront::Listen() { m_server->listen_after_bind(); }
void HttpFront::Stop() { m_server->stop(); }

// Put together anew for each request, so it follows what the controls say at the time. They fill
// it last and can change what is set here.
std::string HttpFront::Configuration() const {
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
    // Both lists lead back to this server, so m_address has to be set before the first game asks.
    config.GameDNSList = config.CDNList = {{ServiceMaintenanceConfig::Market, {{"0", m_address}}}};
    m_controls.Fill(config);
    return WriteJson(config);
}
