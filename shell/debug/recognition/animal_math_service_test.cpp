/*
 * Shows what the arithmetic card service reports, in green for cards and in red for everything
 * else. The service runs from OnShown to OnHidden, and its callbacks end in OnMath, OnException or
 * ShowCardPicture. The two buttons change the service's settings at any time and put the new
 * setting on their own label. The handlers stay until the inherited OnDestroyed removes them.
 */
#include "engine/base/names.h"
#include "engine/widgets/button.h"
#include "foundation/app/host_values.h"
#include "recognition/services/animal_math_service.h"
#include "shell/debug/recognition/service_panel.h"

namespace Test {

/// Lists the cards on an arithmetic board. Its buttons change the board and where the cards are recognised.
class AnimalMathServiceTest final : public ServicePanel
{
    using Service = AnimalMathService;
    using DetectionType = Service::MathCardDetectionType;
    static constexpr float kLoopSeconds = 2;

    void OnCreated() override
    {
        Service::SetLoopInterval(kLoopSeconds);
        Listen(Service::AddOnMathCallback, Service::RemoveOnMathCallback, {this, &AnimalMathServiceTest::OnMath});
        Listen(Service::AddOnExceptionCallback, Service::RemoveOnExceptionCallback,
               {this, &AnimalMathServiceTest::OnException});
        Listen(Service::AddOnDetectFinishedCallback, Service::RemoveOnDetectFinishedCallback,
               {this, &AnimalMathServiceTest::ShowCardPicture});
        Get<Button>("Backboard")->onClick.Add({this, &AnimalMathServiceTest::OnClickBackboard});
        Get<Button>("CardDetectionType")->onClick.Add({this, &AnimalMathServiceTest::OnClickDetectionType});
    }

    void OnShown() override
    {
        // The preview follows the host's debug flag, but recognition starts either way. OnHidden
        // tests the same flag.
        if (HostValues::DEBUG)
            ShowPreview();
        Service::Enable();
    }

    void OnHidden() override
    {
        if (HostValues::DEBUG)
            HidePreview();
        Service::Disable();
    }

    // Starts from the number board, so the first click selects PLUS and the second goes back to
    // NUMBER.
    void OnClickBackboard()
    {
        isNumber = !isNumber;
        Service::SetBackboard(isNumber ? Service::MathBackboard::NUMBER : Service::MathBackboard::PLUS);
        Get<Text>("Backboard/Text")->text = isNumber ? "喂食" : "加法";
    }

    // Steps to the next enumerator, and from OFFLINE back to AUTO. This needs consecutive values
    // with OFFLINE as the last, and a new type placed after it would never be reached.
    void OnClickDetectionType()
    {
        mType = mType == DetectionType::OFFLINE ? DetectionType::AUTO : DetectionType(int(mType) + 1);
        Service::SetCardDetectionType(mType);
        // The value serves as index, so the names have to stand in the order of the enumerators.
        Get<Text>("CardDetectionType/Text")->text = kEnumNames<DetectionType>[size_t(mType)];
    }

    void OnMath(const std::vector<Service::MathCard>& cards)
    {
        // An empty list is a normal answer here, not an exception.
        if (cards.empty())
            return Say("未发现卡片！", kRed);
        std::string lines;
        for (const Service::MathCard& card : cards)
            lines += fmt::format("卡片：{}\n", LowerCase(At(kEnumNames<Service::MathCardType>, int(card.type))));
        Say(lines, kGreen);
    }

    void OnException(ExceptionType type, ExceptionCode code, const std::string& message)
    {
        // Only pipeline exceptions carry codes that Advice can explain. Others show their message
        // as it came.
        Say(type == ExceptionType::TYPE_SERVICE_PIPELINE ? Advice(code, message) : "其它异常：" + message, kRed);
    }

    // Turns a code into an instruction for the tester. If the left edge is out of sight, the board
    // has to move right, and the other way round. Codes without advice show the service's message.
    static std::string Advice(ExceptionCode code, const std::string& message)
    {
        using enum ExceptionCode;
        switch (code) {
        case SERVICE_PIPELINE_ANIMAL_MATH_NO_BACKBOARD: return "异常：没有放板子！";
        case SERVICE_PIPELINE_ANIMAL_MATH_INVALID_BACKBOARD: return "异常：板子放错啦！";
        case SERVICE_PIPELINE_ANIMAL_MATH_BACKBOARD_LEFT_INVISIBLE: return "异常：请把板子向右移动！";
        case SERVICE_PIPELINE_ANIMAL_MATH_BACKBOARD_RIGHT_INVISIBLE: return "异常：请把板子向左移动！";
        default: return "异常：" + message;
        }
    }

    bool isNumber = true;
    DetectionType mType = DetectionType::OFFLINE;
};

COMPONENT(AnimalMathServiceTest);

} // namespace Test
