namespace Ostrel.NoctovaPro;

/// <summary>An event, for others.</summary>
public sealed class SharingEventInfoCard : BaseSharing;
