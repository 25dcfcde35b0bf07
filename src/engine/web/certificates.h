#pragma once

#include <string>

// A file with the certificates to trust instead of the system's own, for devices that have none.
void TrustCertificates(std::string file);
const std::string& TrustedCertificates();
