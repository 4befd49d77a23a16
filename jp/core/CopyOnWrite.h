// A value whose copies share it until one of them is edited.
#pragma once

#include <memory>

template <typename Value>
class CopyOnWrite
{
public:
    const Value& operator*() const { return *m_value; }
    const Value* operator->() const { return m_value.get(); }
    Value& Edit()
    {
        if (m_value.use_count() > 1) m_value = std::make_shared<Value>(*m_value);
        return *m_value;
    }

    /// Then they are equal. If not, they may still be.
    bool SharesWith(const CopyOnWrite& other) const { return m_value == other.m_value; }
    bool operator==(const CopyOnWrite& other) const
    {
        return SharesWith(other) || *m_value == *other.m_value;
    }

private:
    std::shared_ptr<Value> m_value = std::make_shared<Value>();
};
