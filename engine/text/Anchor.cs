namespace Ostrel;

/// <summary>Which point of a text stands at its object's place.</summary>
public enum Anchor { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }
