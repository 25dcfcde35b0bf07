/*
 * Applies a macro to each name of a list by padding the list with empty arguments and spelling out
 * every position once. EACH adds the blanks, EACH_CALL lets their commas take effect, EACH_260
 * deals the arguments out in tens, and EACH_ONE drops the empty ones. To raise the limit, the
 * blanks, the parameter list, the rows and the message must grow together.
 */
#pragma once

// EACH(m, a, b, c) is m(a) m(b) m(c), for up to 260 names. Each name costs the same: no recursion.
// clang-format off
#define EACH(m, ...) EACH_CALL(m, __VA_ARGS__ EACH_BLANKS)
// The extra step is needed: EACH_BLANKS must be expanded before EACH_260 counts its arguments,
// otherwise its commas would be hidden inside a single argument.
#define EACH_CALL(...) EACH_260(__VA_ARGS__)
// A blank argument leaves nothing. Nothing is put between the results either, so `m` brings its
// own comma where one is needed.
#define EACH_ONE(m, ...) __VA_OPT__(m(__VA_ARGS__))
#define EACH_TOO_MANY(name) static_assert(false, "EACH takes at most 260 names");
#define EACH_BLANKS_10 , , , , , , , , , ,
#define EACH_BLANKS_50 EACH_BLANKS_10 EACH_BLANKS_10 EACH_BLANKS_10 EACH_BLANKS_10 EACH_BLANKS_10
// 5 times 50 and 10 make 260 commas. Three names thus become 263 arguments after `m`: the names
// and 260 blanks.
#define EACH_BLANKS EACH_BLANKS_50 EACH_BLANKS_50 EACH_BLANKS_50 EACH_BLANKS_50 EACH_BLANKS_50 EACH_BLANKS_10
#define EACH_10(m, a, b, c, d, e, f, g, h, i, j) \
    EACH_ONE(m, a) EACH_ONE(m, b) EACH_ONE(m, c) EACH_ONE(m, d) EACH_ONE(m, e) \
    EACH_ONE(m, f) EACH_ONE(m, g) EACH_ONE(m, h) EACH_ONE(m, i) EACH_ONE(m, j)
// `more` is argument 261 after `m`. For up to 260 names it is blank, and further blanks fall into
// the dots; with 261 names it holds the last one, and EACH_TOO_MANY stops the build.
#define EACH_260(m, \
    a0, a1, a2, a3, a4, a5, a6, a7, a8, a9, b0, b1, b2, b3, b4, b5, b6, b7, b8, b9, c0, c1, c2, c3, c4, \
    c5, c6, c7, c8, c9, d0, d1, d2, d3, d4, d5, d6, d7, d8, d9, e0, e1, e2, e3, e4, e5, e6, e7, e8, e9, \
    f0, f1, f2, f3, f4, f5, f6, f7, f8, f9, g0, g1, g2, g3, g4, g5, g6, g7, g8, g9, h0, h1, h2, h3, h4, \
    h5, h6, h7, h8, h9, i0, i1, i2, i3, i4, i5, i6, i7, i8, i9, j0, j1, j2, j3, j4, j5, j6, j7, j8, j9, \
    k0, k1, k2, k3, k4, k5, k6, k7, k8, k9, l0, l1, l2, l3, l4, l5, l6, l7, l8, l9, n0, n1, n2, n3, n4, \
    n5, n6, n7, n8, n9, o0, o1, o2, o3, o4, o5, o6, o7, o8, o9, p0, p1, p2, p3, p4, p5, p6, p7, p8, p9, \
    q0, q1, q2, q3, q4, q5, q6, q7, q8, q9, r0, r1, r2, r3, r4, r5, r6, r7, r8, r9, s0, s1, s2, s3, s4, \
    s5, s6, s7, s8, s9, t0, t1, t2, t3, t4, t5, t6, t7, t8, t9, u0, u1, u2, u3, u4, u5, u6, u7, u8, u9, \
    v0, v1, v2, v3, v4, v5, v6, v7, v8, v9, w0, w1, w2, w3, w4, w5, w6, w7, w8, w9, x0, x1, x2, x3, x4, \
    x5, x6, x7, x8, x9, y0, y1, y2, y3, y4, y5, y6, y7, y8, y9, z0, z1, z2, z3, z4, z5, z6, z7, z8, z9, \
    A0, A1, A2, A3, A4, A5, A6, A7, A8, A9, more, ...) \
    EACH_10(m, a0, a1, a2, a3, a4, a5, a6, a7, a8, a9) \
    EACH_10(m, b0, b1, b2, b3, b4, b5, b6, b7, b8, b9) \
    EACH_10(m, c0, c1, c2, c3, c4, c5, c6, c7, c8, c9) \
    EACH_10(m, d0, d1, d2, d3, d4, d5, d6, d7, d8, d9) \
    EACH_10(m, e0, e1, e2, e3, e4, e5, e6, e7, e8, e9) \
    EACH_10(m, f0, f1, f2, f3, f4, f5, f6, f7, f8, f9) \
    EACH_10(m, g0, g1, g2, g3, g4, g5, g6, g7, g8, g9) \
    EACH_10(m, h0, h1, h2, h3, h4, h5, h6, h7, h8, h9) \
    EACH_10(m, i0, i1, i2, i3, i4, i5, i6, i7, i8, i9) \
    EACH_10(m, j0, j1, j2, j3, j4, j5, j6, j7, j8, j9) \
    EACH_10(m, k0, k1, k2, k3, k4, k5, k6, k7, k8, k9) \
    EACH_10(m, l0, l1, l2, l3, l4, l5, l6, l7, l8, l9) \
    EACH_10(m, n0, n1, n2, n3, n4, n5, n6, n7, n8, n9) \
    EACH_10(m, o0, o1, o2, o3, o4, o5, o6, o7, o8, o9) \
    EACH_10(m, p0, p1, p2, p3, p4, p5, p6, p7, p8, p9) \
    EACH_10(m, q0, q1, q2, q3, q4, q5, q6, q7, q8, q9) \
    EACH_10(m, r0, r1, r2, r3, r4, r5, r6, r7, r8, r9) \
    EACH_10(m, s0, s1, s2, s3, s4, s5, s6, s7, s8, s9) \
    EACH_10(m, t0, t1, t2, t3, t4, t5, t6, t7, t8, t9) \
    EACH_10(m, u0, u1, u2, u3, u4, u5, u6, u7, u8, u9) \
    EACH_10(m, v0, v1, v2, v3, v4, v5, v6, v7, v8, v9) \
    EACH_10(m, w0, w1, w2, w3, w4, w5, w6, w7, w8, w9) \
    EACH_10(m, x0, x1, x2, x3, x4, x5, x6, x7, x8, x9) \
    EACH_10(m, y0, y1, y2, y3, y4, y5, y6, y7, y8, y9) \
    EACH_10(m, z0, z1, z2, z3, z4, z5, z6, z7, z8, z9) \
    EACH_10(m, A0, A1, A2, A3, A4, A5, A6, A7, A8, A9) \
    EACH_ONE(EACH_TOO_MANY, more)
// clang-format on
