namespace Ostrel.NoctovaPro;

/// <summary>A list that scrolls a few controls which exist already.</summary>
public sealed class DynamicLayoutList : ListControl
{
    public IReadOnlyList<Control> Controls { get; set; } = [];
}
