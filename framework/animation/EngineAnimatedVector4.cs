/*
 * Ties the base class's frame loop to Vector4, stepped by AnimatedVector4.
 */
using System.Numerics;

namespace Ostrel;

public sealed class EngineAnimatedVector4(Vector4 initialValue, Action<Vector4>? animationUpdate, Component owner)
    : EngineAnimatedEntity<Vector4, AnimatedVector4>(initialValue, animationUpdate, owner);
