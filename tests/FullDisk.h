// While it exists, no file of this process can grow beyond that size: the write fails as on a full disk.
#pragma once

#include <csignal>
#include <sys/resource.h>

class FullDisk
{
public:
    explicit FullDisk(rlim_t size)
    {
        getrlimit(RLIMIT_FSIZE, &m_limit);
        const rlimit small = {size, m_limit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &small);
    }
    FullDisk(const FullDisk&) = delete;
    ~FullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &m_limit);
        std::signal(SIGXFSZ, m_former);
    }

private:
    rlimit m_limit = {};
    void (*m_former)(int) = std::signal(SIGXFSZ, SIG_IGN);
};
