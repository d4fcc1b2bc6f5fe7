// A fixed run of the logic's arithmetic. Every build must print the same lines.

#include "base/math/geometry.h"

#include <bit>
#include <concepts>
#include <cstdio>

#include "base/math/curves.h"
#include "base/math/digest.h"
#include "base/math/random.h"

using namespace VoBase;

namespace {

// One generator feeds all calls and one digest takes all results, so the output depends on the
// exact order of draws and additions.
MT19937 chance;
Digest digest;

void Add(std::integral auto value) {
    digest.Add(value);
}
// Goes by the bits, so a difference in the last place shows, and so does 0 against -0.
void Add(float value) {
    digest.Add(std::bit_cast<int32_t>(value));
}
void Add(const KyVector2& v) {
    Add(v.x);
    Add(v.z);
}
void Add(const Vector3& v) {
    Add(v.x);
    Add(v.y);
    Add(v.z);
}

// Mostly places on a pitch; now and then one where 32-bit products wrap.
KyVector2 DrawPoint() {
    // At 40000 a product of two coordinates is at most 1,600,000,000 and fits into 32 bits; at
    // 5000000 it can reach 25,000,000,000,000.
    const int32_t size = chance.Range(0, 15) == 0 ? 5000000 : 40000;
    const int32_t x = chance.Range(-size, size);
    const int32_t z = chance.Range(-size, size);
    return {x, z};
}

void CallVectors() {
    // Points are drawn in statements of their own: C++ leaves the order open in which function
    // arguments are evaluated, so draws inside a call could differ between compilers.
    const KyVector2 p = DrawPoint();
    const KyVector2 q = DrawPoint();
    Add(p.normalized());
    Add(p * q.x);
    Add(p * static_cast<uint32_t>(q.z));
    Add(G::GetDir(p, q));
    Add(G::Distance(p, q));
    Add(G::Angle(p, q));
    Add(G::JV2V(p));
    Add(G::V2JV(G::JV2V(q)));
    const int64_t large = chance.Int63();
    // The mask gives a shift from 0 to 63, also for a negative x, so the roots cover large and
    // small numbers alike.
    Add(G::Sqrt(large >> (p.x & 63)));
}

void CallGeometry() {
    const KyVector2 s = DrawPoint();
    const KyVector2 e = DrawPoint();
    const KyVector2 p = DrawPoint();
    const KyVector2 q = DrawPoint();
    const int32_t radius = chance.Range(100, 20000);
    const int32_t opening = chance.Range(1000, 360000);
    const KyVector2 dir = G::GetDir(s, e);
    KyVector2 found;
    Add(MathUtil::p2LineNearestDist(s, e, p, found));
    // The out parameter is added before a later call can overwrite it.
    Add(found);
    Add(MathUtil::perpendicular(s, e, p));
    Add(MathUtil::reflect(dir, G::GetDir(p, q)));
    Add(MathUtil::lineintersect(KyLine::MakeLine(s, e), KyLine::MakeLine(p, q), found));
    Add(MathUtil::CheckLinesegIntersect({s, e}, {p, q}));
    Add(MathUtil::Angle(s, e));
    Add(MathUtil::AngleSigned(s, e));
    Add(MathUtil::GetLineIntersectOnCircle(p, radius, s, e, dir, found));
    Add(MathUtil::CheckSectorAndCircle(p, radius, s, 15000, dir, opening));
    // The corner s + p - e closes s, e and p to a parallelogram.
    Add(G::IsINRect(q, s, e, p, s + p - e));
    Add(found);
}

void CallCurves() {
    const KyVector2 s = DrawPoint();
    const KyVector2 e = DrawPoint();
    const KyVector2 c = DrawPoint();
    const int32_t t = chance.Range(0, 1000);
    KyCircle circle;
    Add(circle.Init(s, e, c));
    // For t = 500 this passes 180000, then -1 since t is even, and 5000 at the end.
    circle.SetInfo(t * 360, t % 2 ? 1 : -1, 180000, t * 10);
    Add(circle.MoveAlong(300));
    Add(KyBezier{s, e, c}.Get(t));
    Add(KyParabola(t, 3000).GetY(t / 3));
}

void CallViewCurves() {
    Vector3 points[5];
    for (Vector3& point : points)
        point = G::JV2V(DrawPoint());
    const auto t = static_cast<float>(chance.Real1());
    MutablePath path;
    path.Init(points);
    Add(path.Get(t));
    Add(path.GetNearestProgress(points[2] * t));
    MutableBezier bezier;
    bezier.Init(points);
    Add(bezier.Gradient(t));
}

void CallTrigonometry() {
    // Stretches a draw between 0 and 1 to the span from -10 to 10; the next line maps one to -1 up
    // to 1, where an arc cosine exists.
    const auto x = static_cast<float>(chance.Real2() * 20 - 10);
    const auto y = static_cast<float>(chance.Real3() * 2 - 1);
    Add(Sin(x));
    Add(Cos(x));
    Add(Acos(y));
    Add(Atan2(y, x));
    Add(Quaternion::LookRotation(x, y) * Vector3{1, 0, 0});
}

}  // namespace

int main() {
    // A constant seed makes the run repeatable; another one would change the printed lines.
    chance.Seed(20240229);
    constexpr void (*calls[])() = {CallVectors, CallGeometry, CallCurves, CallViewCurves, CallTrigonometry};
    for (int i = 1; i <= 100000; ++i) {
        // The choice is drawn from the same generator, so it too is part of the sequence.
        calls[chance.Range(0, 4)]();
        // The digest is not reset in between. Ten lines come out, and the first that differs
        // between two builds marks the 10000 calls in which they parted.
        if (i % 10000 == 0) std::printf("%6d %016llx\n", i, static_cast<unsigned long long>(digest.Value()));
    }
}
