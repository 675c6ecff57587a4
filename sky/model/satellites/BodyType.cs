namespace Ostrel.Sky;

/// <summary>What circles the Earth.</summary>
public enum BodyType { UNKNOWN, PAYLOAD, DEBRIS, ROCKET_BODY }
