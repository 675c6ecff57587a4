namespace Ostrel.Sky;

/// <summary>An object whose place is known for a while only, since its elements age.</summary>
public interface ISatelliteValidInterval
{
    /// <summary>Julian dates between which it may be shown; null once the elements are out of date.</summary>
    (double Min, double Max)? ValidInterval(double nowJd);
}
