#include "sandbox/sandbox.h"

Sandbox::Sandbox(SandboxOptions options)
    : options_(std::move(options)),
      web_([this](const WebRequest& request) { return Answer(request); }, options_.port),
      patch_(options_.content, web_.Address()) {}

Sandbox::~Sandbox() {
    Stop();
}

void Sandbox::Start() {
    web_.Start();
}
void Sandbox::Run() {
    web_.Run();
}
void Sandbox::Stop() {
    web_.Stop();
}

std::string Sandbox::Address() const {
    return web_.Address();
}

BuildSettings Sandbox::Settings() const {
    BuildSettings settings;
    settings.UseServer(Address());
    return settings;
}

WebAnswer Sandbox::Answer(const WebRequest& request) {
    if (PatchServer::IsFor(request.path)) return patch_.Answer(request);
    return {.status = 404, .body = "Nobody answers here"};
}
