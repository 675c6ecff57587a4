namespace Ostrel.Sky;

/// <summary>Who has the figure of the season. Without one there is none.</summary>
public interface ISantaObjects
{
    Santa? Santa { get; }
}
