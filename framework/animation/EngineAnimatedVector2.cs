/*
 * Ties the base class's frame loop to Vector2, stepped by AnimatedVector2.
 */
using System.Numerics;

namespace Ostrel;

public sealed class EngineAnimatedVector2(Vector2 initialValue, Action<Vector2>? animationUpdate, Component owner)
    : EngineAnimatedEntity<Vector2, AnimatedVector2>(initialValue, animationUpdate, owner);
