/*
 * Runs tasks in forked children and gathers how they ended. RunApart starts children while there
 * is room and otherwise waits for one to end. RunAndExit turns what the task threw into a message
 * and an exit status.
 */
#include "tools/content/frame/processes.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <thread>

#include <sys/wait.h>
#include <unistd.h>

#include "tools/content/frame/job.h"

namespace content {

namespace {

size_t ProcessesAtOnce()
{
    const char* jobs = getenv("JOBS");
    // atoi gives 0 for what is no number, and hardware_concurrency may give 0 too; one process is
    // still allowed then.
    return std::max(1, jobs ? atoi(jobs) : int(std::thread::hardware_concurrency()));
}

[[noreturn]] void RunAndExit(const Task& task)
{
    try {
        task.run();
        // _exit leaves out the destructors, exit handlers and unflushed buffers that the child has
        // copied from its parent.
        _exit(0);
    } catch (const Mistake& mistake) {
        fmt::print(stderr, "{}\n", mistake.what());
    } catch (const std::exception& exception) {
        fmt::print(stderr, "{}: {}\n", task.name, exception.what());
    } catch (AlreadyTold) {
    }
    _exit(1);
}

} // namespace

bool RunApart(const std::vector<Task>& tasks)
{
    bool allWell = true;
    std::map<pid_t, const Task*> running;
    for (auto next = tasks.begin(); next != tasks.end() || !running.empty();) {
        if (next != tasks.end() && running.size() < ProcessesAtOnce()) {
            const pid_t child = fork();
            if (child < 0)
                throw std::runtime_error(fmt::format("No process can be started: {}", strerror(errno)));
            if (child == 0)
                RunAndExit(*next);
            running[child] = &*next++;
            continue;
        }
        int status = 0;
        if (const auto ended = running.extract(wait(&status))) {
            if (WIFSIGNALED(status))
                fmt::print(stderr, "{}: its maker crashed ({}).\n", ended.mapped()->name, strsignal(WTERMSIG(status)));
            // A failure doesn't stop the loop, so one run tells the mistakes of all tasks.
            allWell &= status == 0;
        }
    }
    return allWell;
}

} // namespace content
