/*
 * Drives a Vector4D from frame to frame, AnimatedVector4D supplying the values.
 */
namespace Ostrel;

public sealed class EngineAnimatedVector4D(Vector4D initialValue, Action<Vector4D>? animationUpdate, Component owner)
    : EngineAnimatedEntity<Vector4D, AnimatedVector4D>(initialValue, animationUpdate, owner);
