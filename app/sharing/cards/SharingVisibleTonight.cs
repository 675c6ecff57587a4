namespace Ostrel.NoctovaPro;

/// <summary>What can be seen tonight, for others.</summary>
public sealed class SharingVisibleTonight : BaseSharing;
