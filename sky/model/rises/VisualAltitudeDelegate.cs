namespace Ostrel.Sky;

/// <summary>Degrees above the horizon at a Julian date, or any other curve whose zeros and peaks are sought.</summary>
public delegate double VisualAltitudeDelegate(double jd, INavigator navigator);
