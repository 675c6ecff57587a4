/*
 * Runs doubles through the base class's frame loop, with AnimatedDouble computing them.
 */
namespace Ostrel;

public sealed class EngineAnimatedDouble(double initialValue, Action<double>? animationUpdate, Component owner)
    : EngineAnimatedEntity<double, AnimatedDouble>(initialValue, animationUpdate, owner);
