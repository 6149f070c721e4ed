// The multiplayer service's regions.
#pragma once

struct PhotonServerRegion {
    static constexpr const char *Asia = "asia", *Australia = "au", *CanadaEast = "cae",
                                *ChineseMainland = "cn", *Europe = "eu", *India = "in",
                                *Japan = "jp", *Russia = "ru", *RussiaEast = "rue",
                                *SouthAmerica = "sa", *SouthKorea = "kr", *USAEast = "us",
                                *USAWest = "usw";
    static constexpr const char *Best = "best", *None = "none";  // lets the service choose
};
