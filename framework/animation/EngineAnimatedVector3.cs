/*
 * Ties the base class's frame loop to Vector3, stepped by AnimatedVector3.
 */
using System.Numerics;

namespace Ostrel;

public sealed class EngineAnimatedVector3(Vector3 initialValue, Action<Vector3>? animationUpdate, Component owner)
    : EngineAnimatedEntity<Vector3, AnimatedVector3>(initialValue, animationUpdate, owner);
