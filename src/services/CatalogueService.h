#pragma once

namespace vellicor::services {

class Server;

// http://catalogue.localhost/api/v1/: the regular and the bonus catalogue of assets/levels/catalogue. The content
// service has their bundles.
void AddCatalogueService(Server& server);

}  // namespace vellicor::services
