namespace Ostrel.NoctovaPro.Settings;

/// <summary>What the figures of an object's card show. Stored by number.</summary>
public enum ObjectTabContentType { AltitudeGraph, MagnitudeGraph, SpaceView }
