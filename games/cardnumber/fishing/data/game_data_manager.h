#pragma once

#include <map>

#include "foundation/catalogue/book_payload.h"

namespace Zelto::Card::Number {

inline constexpr int GAME_TYPE_PLUS = 1, GAME_TYPE_MULTIPLICATION = 2;

struct Level
{
    static constexpr int SPEED_TYPE_SLOW = 0, SPEED_TYPE_QUICK = 1;

    std::vector<int> numbers; ///< What its bubbles may carry; never empty in a level that was loaded.
    int speed = SPEED_TYPE_SLOW;
    FIELDS(numbers, speed)

    int Min() const;
    int Max() const;
    std::string ToString() const;
    /// As the menu shows it: "3-7".
    std::string Range() const;
};

/// The two courses of levels. They are built in: the game has no pack, and the catalogue does not know it.
class GameDataManager final : public GamePayloadHandler
{
public:
    static GameDataManager sInstance;
    static GameDataManager& GetInstance() { return sInstance; }
    static std::string GetPayloadAssetPath() { return "Card/Number/Data/"; }

    void SetGamePayload(const std::vector<BookPayload>& books) override { mBookPayloads = books; }
    /// Reads both level files afresh and registers the save. Fails on a file that is missing or cannot be played.
    void InitPayload() override;

    const std::vector<Level>& GetLevels(int type) const;

private:
    std::map<int, std::vector<Level>> mLevelPayloads;
    std::vector<BookPayload> mBookPayloads;
};

} // namespace Zelto::Card::Number
