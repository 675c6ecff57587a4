/*
 * Lets the base class drive a QuaternionD, stepped by AnimatedQuaternionD each frame.
 */
namespace Ostrel;

public sealed class EngineAnimatedQuaternionD(QuaternionD initialValue, Action<QuaternionD>? animationUpdate, Component owner)
    : EngineAnimatedEntity<QuaternionD, AnimatedQuaternionD>(initialValue, animationUpdate, owner);
