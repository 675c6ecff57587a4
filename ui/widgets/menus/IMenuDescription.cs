namespace Ostrel;

/// <summary>What is in a menu: lists by name, each of sections, each of rows.</summary>
public interface IMenuDescription
{
    /// <summary>None when it couldn't be read.</summary>
    Dictionary<string, object?>? DJson { get; }
}
