#include "host/modules/HelpDeskModule.h"

#include "host/Notice.h"
#include "host/Outbox.h"
#include "host/Words.h"

namespace vellicor::host {

HelpDeskModule::HelpDeskModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("Initialize", [] {});
    Method("CheckTickets", [this] { ToGame().Send("ETicketsCountUpdated", "0"); });
    for (auto [method, page] : {std::pair("ShowUserTickets", "host_help_tickets"),
                                {"ShowHelpCenter", "host_help_center"},
                                {"StartNewRequest", "host_help_request"}}) {
        Method(method, [this, method, page](const std::string& fields) {
            _device->HelpDesk().Write(std::string(method) + " " + fields);
            Notice::Show(Words(page), Words("host_help_text"));
        });
    }
    Method("SendTicketWithoutUI", [this](const std::string& fields, const std::string& description) {
        JsonValue ticket;
        ticket["description"] = description;
        _device->HelpDesk().Write("SendTicketWithoutUI " + ticket.ToText() + " " + fields);
        ticket["fields"] = JsonValue::TryParse(fields).value_or(JsonValue::Object());
        Outbox::Put("ticket", ticket);
    });
}

}  // namespace vellicor::host
