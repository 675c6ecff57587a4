namespace Ostrel;

/// <summary>A panel that can be named from outside.</summary>
public interface IPanelTag
{
    string PanelTag { get; }
}
