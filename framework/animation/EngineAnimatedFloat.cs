/*
 * Runs floats through the base class's frame loop, AnimatedFloat computing each step.
 */
namespace Ostrel;

public sealed class EngineAnimatedFloat(float initialValue, Action<float>? animationUpdate, Component owner)
    : EngineAnimatedEntity<float, AnimatedFloat>(initialValue, animationUpdate, owner);
