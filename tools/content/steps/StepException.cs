namespace Ostrel.Content;

/// <summary>A reason for which a step can't run that the user can understand without a stack.</summary>
public sealed class StepException(string message) : Exception(message);
