namespace Ostrel.Sky;

/// <summary>Degrees by which an object counts as higher than it stands, for its size or for the air.</summary>
public delegate double RefractionCorrectionDelegate(double jd, INavigator navigator);
