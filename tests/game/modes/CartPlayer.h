// Strategies for the cart escort.
#pragma once

#include "game/modes/cart/Cart.h"
#include "game/modes/cart/LostCrystal.h"
#include "tests/game/ScriptedPlayer.h"

class CartPlayer {
public:
    // Stays near the cart, dodges as in any other fight, and fetches crystals when it is safe.
    static std::optional<Vector3> Escort() {
        Cart* cart = Cart::Instance.Get();
        if (!IsPlaying() || !cart) return {};
        Vector3 position = Player::Instance->object->Position();
        if (IsInDanger(position) || cart->ArrivedAtEnd) return {};
        if (Distance(position, cart->object->Position()) > 2.6f) return Towards(*cart);
        LostCrystal* nearest = nullptr;
        for (LostCrystal* crystal : Scenes::FindAll<LostCrystal>())
            if (!nearest || Distance(position, crystal->object->Position()) <
                                Distance(position, nearest->object->Position()))
                nearest = crystal;
        return nearest ? Towards(*nearest) : Vector3{};
    }
    // Only stays near the cart and shoots.
    static std::optional<Vector3> StayNearCart() {
        Cart* cart = Cart::Instance.Get();
        if (!IsPlaying() || !cart) return {};
        bool isNear = Distance(Player::Instance->object->Position(), cart->object->Position()) < 2;
        return isNear ? Vector3{} : Towards(*cart);
    }
    // Fights as in any other room, and returns to the cart when no enemy is left.
    static std::optional<Vector3> OnlyFight() {
        bool isAlone = IsPlaying() && GameControl::Instance->EnemyDictionary.IsEmpty();
        return isAlone ? StayNearCart() : std::nullopt;
    }

private:
    static bool IsPlaying() {
        return Player::Instance && GameControl::Instance && !GameControl::Instance->IsPaused();
    }
    static bool IsInDanger(Vector3 position) {
        return std::ranges::any_of(FindThreats(*GameControl::Instance), [&](const Threat& threat) {
            for (float time = 0; time < 0.7f; time += 0.05f)
                if (threat.Hits(position, time)) return true;
            return false;
        });
    }
    static Vector3 Towards(const Component& goal) {
        Vector3 position = Player::Instance->object->Position();
        NavPath path = Navigation::Find(position, goal.object->Position().Flat());
        return path.corners.size() > 1 ? path.corners[1] - position : Vector3{};
    }
};
