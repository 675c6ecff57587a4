namespace Ostrel.NoctovaPro;

/// <summary>The sky with the curve of an object, for others.</summary>
public sealed class SharingSkyCurve : BaseSharing;
