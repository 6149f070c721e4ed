// An event with listeners. Handlers run in order of subscription, over the list as it was when
// Raise began. The same handler may be in the list more than once.
#pragma once

#include <array>
#include <cstring>
#include <exception>
#include <memory>
#include <vector>

#include "engine/Object.h"

void LogListenerFailure(const Object* listener, std::exception_ptr failure);

template <class... Args>
class Event {
public:
    template <class T, class Owner>
    void Add(T* receiver, void (Owner::*operation)(Args...)) {
        Change([&](auto& list) { list.push_back(MakeHandler(receiver, operation)); });
    }
    void Add(void (*function)(Args...)) {
        Change([&](auto& list) { list.push_back(MakeHandler(function)); });
    }
    // Removes the last matching entry, if there is one.
    template <class T, class Owner>
    void Remove(T* receiver, void (Owner::*operation)(Args...)) {
        RemoveLast(MakeHandler(receiver, operation));
    }
    void Remove(void (*function)(Args...)) { RemoveLast(MakeHandler(function)); }

    void Raise(Args... args) const {
        if (!handlers) return;
        auto snapshot = handlers;
        for (const Handler& handler : *snapshot) {
            if (handler.object && !handler.objectID.IsAlive()) continue;  // the receiver is gone
            try {
                handler.call(handler, args...);
            } catch (...) {
                bool isReadable = handler.objectID.IsReadable();  // the call may have freed it
                LogListenerFailure(isReadable ? handler.object : nullptr, std::current_exception());
            }
        }
    }
    size_t Count() const { return handlers ? handlers->size() : 0; }
    void Clear() { handlers = nullptr; }

private:
    struct Handler {
        void* receiver = nullptr;
        const Object* object = nullptr;  // the receiver, if it is one
        ObjectID objectID;
        std::array<char, 16> operation{};
        void (*call)(const Handler&, Args...) = nullptr;

        bool operator==(const Handler&) const = default;
    };

    template <class T, class Owner>
    static Handler MakeHandler(T* receiver, void (Owner::*operation)(Args...)) {
        Handler handler;
        handler.receiver = static_cast<Owner*>(receiver);
        if constexpr (std::is_base_of_v<Object, T>) {
            handler.object = receiver;
            handler.objectID = receiver->GetID();
        }
        static_assert(sizeof operation <= sizeof handler.operation);
        std::memcpy(handler.operation.data(), &operation, sizeof operation);
        handler.call = [](const Handler& self, Args... args) {
            void (Owner::*method)(Args...);
            std::memcpy(&method, self.operation.data(), sizeof method);
            (static_cast<Owner*>(self.receiver)->*method)(args...);
        };
        return handler;
    }
    static Handler MakeHandler(void (*function)(Args...)) {
        Handler handler;
        std::memcpy(handler.operation.data(), &function, sizeof function);
        handler.call = [](const Handler& self, Args... args) {
            void (*function)(Args...);
            std::memcpy(&function, self.operation.data(), sizeof function);
            function(args...);
        };
        return handler;
    }

    template <class Do>
    void Change(Do&& change) {
        auto list = handlers ? std::make_shared<std::vector<Handler>>(*handlers)
                             : std::make_shared<std::vector<Handler>>();
        std::erase_if(*list, [](const Handler& handler) {  // drops destroyed receivers
            return handler.object && !handler.objectID.IsAlive();
        });
        change(*list);
        handlers = list->empty() ? nullptr : std::move(list);
    }
    void RemoveLast(const Handler& wanted) {
        if (!handlers) return;
        Change([&](auto& list) {
            for (size_t i = list.size(); i-- > 0;) {
                if (!(list[i] == wanted)) continue;
                list.erase(list.begin() + i);
                return;
            }
        });
    }

    std::shared_ptr<const std::vector<Handler>> handlers;
};
