#pragma once

#include "recognition/services/book_service.h"

namespace Zelto {

/// Finds for sure what lies on a table that the test only imagines.
struct Looks : BookService
{
    static void Find(const Book& book)
    {
        OnDetectStarted();
        Report(sOnBookCallback, book);
    }
    static void FindNoBook()
    {
        OnDetectStarted();
        Report(sOnExceptionCallback, ExceptionType::TYPE_SERVICE_PIPELINE, ExceptionCode::SERVICE_PIPELINE_NO_BOOK, "");
    }
};

} // namespace Zelto
