#include "standins/device/NotificationArea.h"

#include <dbus/dbus.h>

static constexpr const char* Name = "org.freedesktop.Notifications";
static constexpr const char* Path = "/org/freedesktop/Notifications";
static constexpr int ReplyTimeout = 1000;  // milliseconds to wait for an answer

namespace {
struct MessageDeleter {
    void operator()(DBusMessage* message) const { dbus_message_unref(message); }
};
using Message = std::unique_ptr<DBusMessage, MessageDeleter>;
}  // namespace

void NotificationArea::BusCloser::operator()(DBusConnection* bus) const {
    dbus_connection_flush(bus);
    dbus_connection_close(bus);
    dbus_connection_unref(bus);
}

bool NotificationArea::Connect() {
    if (bus && dbus_connection_get_is_connected(bus.get())) return true;
    bus.reset(dbus_bus_get_private(DBUS_BUS_SESSION, nullptr));
    if (!bus) return false;
    dbus_connection_set_exit_on_disconnect(bus.get(), false);  // or the game would end with the bus
    dbus_bus_add_match(
        bus.get(), "type='signal',interface='org.freedesktop.Notifications',member='ActionInvoked'",
        nullptr);
    return true;
}

uint32_t NotificationArea::Show(const std::string& title, const std::string& text) {
    if (!Connect()) return 0;
    Message call(dbus_message_new_method_call(Name, Path, Name, "Notify"));
    const char *program = "Vextarion", *icon = "applications-games";
    const char *summary = title.c_str(), *body = text.c_str();
    const char* actions[] = {"default", program};  // a click on the message itself
    const char** firstAction = actions;
    uint32_t replacedId = 0;
    int32_t timeout = -1;  // the desktop decides
    dbus_message_append_args(call.get(), DBUS_TYPE_STRING, &program, DBUS_TYPE_UINT32, &replacedId,
                             DBUS_TYPE_STRING, &icon, DBUS_TYPE_STRING, &summary, DBUS_TYPE_STRING,
                             &body, DBUS_TYPE_ARRAY, DBUS_TYPE_STRING, &firstAction, 2,
                             DBUS_TYPE_INVALID);
    DBusMessageIter arguments, hints;
    dbus_message_iter_init_append(call.get(), &arguments);
    dbus_message_iter_open_container(&arguments, DBUS_TYPE_ARRAY, "{sv}", &hints);
    dbus_message_iter_close_container(&arguments, &hints);
    dbus_message_iter_append_basic(&arguments, DBUS_TYPE_INT32, &timeout);

    Message answer(
        dbus_connection_send_with_reply_and_block(bus.get(), call.get(), ReplyTimeout, nullptr));
    uint32_t number = 0;
    if (answer)
        dbus_message_get_args(answer.get(), nullptr, DBUS_TYPE_UINT32, &number, DBUS_TYPE_INVALID);
    return number;
}

void NotificationArea::Close(uint32_t number) {
    if (!Connect()) return;
    Message call(dbus_message_new_method_call(Name, Path, Name, "CloseNotification"));
    dbus_message_append_args(call.get(), DBUS_TYPE_UINT32, &number, DBUS_TYPE_INVALID);
    dbus_message_set_no_reply(call.get(), true);
    dbus_connection_send(bus.get(), call.get(), nullptr);
    dbus_connection_flush(bus.get());
}

std::vector<uint32_t> NotificationArea::TakeClicked() {
    std::vector<uint32_t> clicked;
    if (!bus) return clicked;
    dbus_connection_read_write(bus.get(), 0);
    while (Message message{dbus_connection_pop_message(bus.get())}) {
        uint32_t number = 0;
        const char* action = nullptr;
        if (dbus_message_is_signal(message.get(), Name, "ActionInvoked") &&
            dbus_message_get_args(message.get(), nullptr, DBUS_TYPE_UINT32, &number,
                                  DBUS_TYPE_STRING, &action, DBUS_TYPE_INVALID))
            clicked.push_back(number);
    }
    return clicked;
}
