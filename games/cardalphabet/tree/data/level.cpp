#include "games/cardalphabet/tree/data/level.h"

#include <algorithm>
#include <numeric>

#include "foundation/log/log.h"

namespace Zelto::Card::Alphabet {

std::string Question::Answer() const
{
    std::string letters = missingLetterIndex < 0 ? text : text.substr(missingLetterIndex, 1);
    std::erase(letters, ' ');
    return letters;
}

bool Level::Verify() const
{
    if (questions.empty()) {
        Log::E("Verify failed: questions is empty!");
        return false;
    }
    for (const Question& question : questions)
        if (question.text.empty() || question.missingLetterIndex >= std::ssize(question.text)) {
            Log::E("Verify failed: {} is invalid!", question.text);
            return false;
        }
    return true;
}

std::string Level::Label() const
{
    return std::accumulate(content.begin(), content.end(), std::string());
}

float Level::ShareOf(int score) const
{
    return scoreMax > 0 ? std::clamp(float(score) / float(scoreMax), 0.f, 1.f) : 0;
}

/// In whole numbers, so that no rounding costs a perfect score its third star.
int Level::StarsOf(int score) const
{
    return scoreMax > 0 ? int(std::int64_t(std::clamp(score, 0, scoreMax)) * kMostStars / scoreMax) : 0;
}

} // namespace Zelto::Card::Alphabet
