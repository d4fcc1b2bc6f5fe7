/*
 * Passes numbered texts from one producer thread to one consumer and checks that order, count and
 * emptiness come out right.
 */
#include "base/queue.h"

#include <gtest/gtest.h>

#include <string>
#include <thread>

using namespace VoBase;

TEST(NoneLockQueue, HandsOverInOrder) {
    NoneLockQueue<std::string> queue;
    std::string text = "old";
    EXPECT_FALSE(queue.Pop(text));
    // A failed Pop empties its output instead of keeping the old text.
    EXPECT_EQ(text, "");

    constexpr int count = 100000;
    std::thread producer([&] {
        for (int i = 0; i < count; ++i)
            queue.Push(std::to_string(i));
    });
    for (int i = 0; i < count;) {
        if (!queue.Pop(text)) continue;
        ASSERT_EQ(text, std::to_string(i));
        ++i;
    }
    producer.join();
    EXPECT_EQ(queue.mCount(), 0u);
    queue.Push("left behind");
    EXPECT_EQ(queue.mCount(), 1u);
}
