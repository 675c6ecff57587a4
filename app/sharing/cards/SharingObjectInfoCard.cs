namespace Ostrel.NoctovaPro;

/// <summary>An object of the sky, for others.</summary>
public sealed class SharingObjectInfoCard : BaseSharing;
