#pragma once

#include <cstddef>
#include <utility>
#include <vector>

namespace VoEngine {

// Those who want to be called, in the order in which they joined. Members may join and leave during a walk; who joins
// then has his first turn in the next one.
//
//     void OnEnable() override { m_place.Join(Engine::Instance().Animators(), *this); }
//     void OnDisable() override { m_place.Leave(); }
//     Roster<Animator>::Place m_place;
template <class T>
class Roster {
public:
    // A member's place in a roster. It is given up when the member or the roster ends.
    class Place {
    public:
        Place() = default;
        Place(const Place&) = delete;
        Place& operator=(const Place&) = delete;
        ~Place() { Leave(); }

        void Join(Roster& roster, T& member) {
            Leave();
            if (roster.m_gaps > roster.m_entries.size() / 2) roster.CloseGaps();
            m_roster = &roster;
            m_index = roster.m_entries.size();
            roster.m_entries.push_back({&member, this});
        }
        void Leave() {
            if (!m_roster) return;
            m_roster->m_entries[m_index] = {};
            ++m_roster->m_gaps;
            m_roster = nullptr;
        }
        bool IsTaken() const { return m_roster != nullptr; }

    private:
        friend Roster;

        Roster* m_roster = nullptr;
        size_t m_index = 0;
    };

    Roster() = default;
    Roster(const Roster&) = delete;
    Roster& operator=(const Roster&) = delete;
    ~Roster() {
        for (const Entry& entry : m_entries)
            if (entry.place) entry.place->m_roster = nullptr;
    }

    size_t Size() const { return m_entries.size() - m_gaps; }

    template <class Call>
    void ForEach(Call call) {
        if (m_gaps > 0) CloseGaps();
        const Walk walk(m_walks);
        for (size_t index = 0, count = m_entries.size(); index < count; ++index)
            if (T* member = m_entries[index].member) call(*member);
    }

private:
    struct Entry {
        T* member = nullptr;  // null: a gap
        Place* place = nullptr;
    };
    struct Walk {
        explicit Walk(int& walks) : walks(++walks) {}
        ~Walk() { --walks; }
        int& walks;
    };

    void CloseGaps() {
        if (m_walks > 0) return;
        std::erase_if(m_entries, [](const Entry& entry) { return !entry.member; });
        for (size_t index = 0; index < m_entries.size(); ++index)
            m_entries[index].place->m_index = index;
        m_gaps = 0;
    }

    std::vector<Entry> m_entries;
    size_t m_gaps = 0;
    int m_walks = 0;  // those that are under way
};

}  // namespace VoEngine
