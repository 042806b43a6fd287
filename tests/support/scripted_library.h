/*
 * Replaces functions of the vision library by name, so that the callback tables the app installs
 * end up here instead. A test then calls those callbacks through accessors such as Book(), or
 * reads how many frames were fed and how often the detector was reset. Tables and counters are
 * static and atomic, and Install() does not reset them.
 */
#pragma once

#include <atomic>

#include "recognition/native/zelto_lib_bridge.h"

namespace Zelto {

/// Takes the vision library's place at the callback tables, so that a test can report what the real one never would,
/// and as fast as it likes. Install it before the first use of AiCore.
struct ScriptedLibrary
{
    /// The table of each kind that was installed last.
    template <class Table>
    static inline std::atomic<const Table*> sTable;
    static inline std::atomic<int> sFramesFed, sDetectorResets;
    static inline std::atomic<int64_t> sServiceFed;

    static void Install()
    {
        using namespace Native;
        Catch<BookServiceCallback>("book_service");
        Catch<CardServiceCallback>("card_service");
        Catch<RegionServiceCallback>("game_range_service");
        Catch<MotionServiceCallback>("motion_service");
        Catch<AnimalMathServiceCallback>("animal_math_service");
        Catch<AnimalServiceCallback>("animal_service");
        Catch<PaintServiceCallback>("paint_service");
        Catch<LineServiceCallback>("line_service");
        Catch<ColorServiceCallback>("color_service");
        Catch<ReflectorServiceCallback>("reflector_service");
        Replace("zeltoopt_set_network_callback", Keep<NetworkCallback>);
        Replace("zeltoopt_input_image", Feed);
        Replace("zeltoopt_motion_service_reset_state", ResetDetector);
    }

    // This and the accessors below follow the stored pointer without a check, so the app must have
    // installed its table first.
    static const auto& Book() { return *sTable<Native::BookServiceCallback>; }
    static const auto& Card() { return *sTable<Native::CardServiceCallback>; }
    static const auto& Region() { return *sTable<Native::RegionServiceCallback>; }
    static const auto& Math() { return *sTable<Native::AnimalMathServiceCallback>; }
    static const auto& Animal() { return *sTable<Native::AnimalServiceCallback>; }
    static const auto& Paint() { return *sTable<Native::PaintServiceCallback>; }
    static const auto& Line() { return *sTable<Native::LineServiceCallback>; }
    static const auto& Color() { return *sTable<Native::ColorServiceCallback>; }
    static const auto& Reflector() { return *sTable<Native::ReflectorServiceCallback>; }
    static const auto& Network() { return *sTable<Native::NetworkCallback>; }

    static void ReportMotion(MotionState state, float fingerX = -1, float fingerY = -1)
    {
        // The record lives until this call returns, so the callback must copy what it wants to
        // keep.
        const MotionResult report{state, fingerX, fingerY, nullptr};
        sTable<Native::MotionServiceCallback>.load()->onMotion(&report);
    }

private:
    // Each table type gets its own function and its own slot. The pointer is kept, not the table,
    // so the table has to stay alive as long as a test reports through it.
    template <class Table>
    static void Keep(const Table* table)
    {
        sTable<Table> = table;
    }
    static void Feed(void*, int64_t service)
    {
        // The service is stored before the count goes up, so a thread that sees the new count also
        // finds the service of that frame or a later one.
        sServiceFed = service;
        ++sFramesFed;
    }
    static void ResetDetector() { ++sDetectorResets; }

    template <class Function>
    static void Replace(const std::string& name, Function* function)
    {
        // The cast drops the signature and the compiler can't compare it any more, so the function
        // must match what the app calls under that name.
        ZeltoLibBridge::Substitute(name, reinterpret_cast<void*>(function));
    }
    template <class Table>
    static void Catch(const std::string& service)
    {
        // For "book_service" the name becomes "zeltoopt_book_service_set_callback".
        Replace("zeltoopt_" + service + "_set_callback", Keep<Table>);
    }
};

/// For handing a record to a callback within one expression.
template <class Record>
const Record* AddressOf(const Record& record)
{
    // A temporary lives until the end of the full expression, so the pointer may be used within
    // the call but not stored.
    return &record;
}

} // namespace Zelto
