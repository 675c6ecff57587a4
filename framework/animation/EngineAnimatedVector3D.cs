/*
 * Drives a Vector3D from frame to frame, AnimatedVector3D supplying the values.
 */
namespace Ostrel;

public sealed class EngineAnimatedVector3D(Vector3D initialValue, Action<Vector3D>? animationUpdate, Component owner)
    : EngineAnimatedEntity<Vector3D, AnimatedVector3D>(initialValue, animationUpdate, owner);
