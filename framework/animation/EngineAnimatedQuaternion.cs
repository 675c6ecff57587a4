/*
 * Lets the base class drive a rotation, with AnimatedQuaternion giving each frame's value.
 */
using System.Numerics;

namespace Ostrel;

public sealed class EngineAnimatedQuaternion(Quaternion initialValue, Action<Quaternion>? animationUpdate, Component owner)
    : EngineAnimatedEntity<Quaternion, AnimatedQuaternion>(initialValue, animationUpdate, owner);
