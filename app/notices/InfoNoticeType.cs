namespace Ostrel.NoctovaPro;

/// <summary>Where a notice stands: under the time machine, or beside the control that it describes.</summary>
public enum InfoNoticeType { MainScreen = 0, ButtonDescription = 1 }
