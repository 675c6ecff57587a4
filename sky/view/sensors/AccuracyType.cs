namespace Ostrel.Orvid.Sensors;

/// <summary>How far the compass can be trusted.</summary>
public enum AccuracyType { Undefined = -1, Unreliable, Low, Medium, High }
