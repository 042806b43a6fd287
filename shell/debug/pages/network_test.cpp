/*
 * Times recognition rounds that the service repeats by itself in loop mode. Each start of a
 * detection stores a time, and the answer or exception that follows is added to the current
 * Rounds, which become the report when the tester stops. The service's callbacks are static lists,
 * so the handlers added at creation are taken out again at destruction.
 */
#include "shell/debug/pages/network_test.h"

#include <numeric>

#include "engine/base/names.h"
#include "engine/widgets/button.h"
#include "foundation/app/host_values.h"
#include "foundation/utils/time_utils.h"

namespace Zelto {
namespace {

/// The library may report types that we have no name for.
std::string NameOfFailure(ExceptionType type)
{
    const auto& names = kEnumNames<ExceptionType>;
    // The cast to size_t turns a negative value into a huge one, so the one comparison rejects
    // both ends of the range. Values without a name are shown as their number.
    const bool isKnown = size_t(type) < names.size() && !names[size_t(type)].empty();
    return isKnown ? std::string(names[size_t(type)]) : std::to_string(int(type));
}

} // namespace

COMPONENT(NetworkTest);

std::string NetworkTest::Rounds::Report() const
{
    std::string report = fmt::format("设备：{}\n网络：{}\n成功：{}次\n", HostValues::DEVICE_ID,
                                     HostValues::SYSTEM_NETWORK, answerTimesMs.size());
    // Guards the division below. The mean is a whole number: 300, 500 and 401 ms give 1201 / 3 =
    // 400.
    if (!answerTimesMs.empty())
        report += fmt::format("耗时：{}毫秒\n",
                              std::reduce(answerTimesMs.begin(), answerTimesMs.end()) / std::ssize(answerTimesMs));
    // Only the first occurrence of a type passes the test below, so each type gets one line with
    // its total. Failures A, B, A give "A - 2" and then "B - 1".
    for (auto failure = failures.begin(); failure != failures.end(); ++failure)
        if (std::ranges::find(failures, *failure) == failure)
            report += fmt::format("失败：{} - {}次\n", NameOfFailure(*failure), std::ranges::count(failures, *failure));
    return report;
}

void NetworkTest::OnCreated()
{
    mText = Get<Text>("Text");
    mButtonLabel = Get<Text>("Button/Label");
    Get<Button>("Button")->onClick.Add({this, [this] { mIsTesting ? StopTesting() : StartTesting(); }});
    BookService::SetCacheEnabled(false);
    BookService::AddOnDetectStartedCallback({this, &NetworkTest::OnDetectStarted});
    BookService::AddOnBookCallback({this, &NetworkTest::OnBook});
    BookService::AddOnExceptionCallback({this, &NetworkTest::OnException});
}

void NetworkTest::OnDestroyed()
{
    BookService::Disable();
    // The mode outlives the scene, and in a loop no finger is followed.
    BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_MOTION);
    // The same pairs of object and method as in OnCreated, since they tell the lists which handler
    // to drop.
    BookService::RemoveOnDetectStartedCallback({this, &NetworkTest::OnDetectStarted});
    BookService::RemoveOnBookCallback({this, &NetworkTest::OnBook});
    BookService::RemoveOnExceptionCallback({this, &NetworkTest::OnException});
}

void NetworkTest::StartTesting()
{
    mIsTesting = true;
    mButtonLabel->text = "停止测试";
    // Emptied before the service is enabled, so that the first round is number 1.
    mRounds = {};
    mText->text.clear();
    BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_LOOP);
    BookService::Enable();
}

void NetworkTest::StopTesting()
{
    mIsTesting = false;
    mText->text = mRounds.Report();
    mButtonLabel->text = "重新测试";
    BookService::Disable();
}

void NetworkTest::OnDetectStarted()
{
    // A round that was already on its way at the stop must not replace the report.
    if (mIsTesting)
        mText->text = fmt::format("正在测试第 {} 轮", mRounds.answerTimesMs.size() + mRounds.failures.size() + 1);
    mStartTime = TimeUtils::TimeInMillseconds();
}

void NetworkTest::OnException(ExceptionType type, ExceptionCode, const std::string&)
{
    if (type == ExceptionType::TYPE_SERVICE_PIPELINE)
        CountAnswer(); // an answer without a page
    else
        mRounds.failures.push_back(type);
}

// Measures from the latest OnDetectStarted. There is one start time only, so this relies on rounds
// that do not overlap.
void NetworkTest::CountAnswer()
{
    mRounds.answerTimesMs.push_back(TimeUtils::TimeInMillseconds() - mStartTime);
}

} // namespace Zelto
