namespace Ostrel.NoctovaPro;

/// <summary>The layouts of the search: whether the field has the focus, and whether it has a text.</summary>
public enum SearchTabControlState
{
    NoFocusNoText = 0,
    FocusNoText = 1,
    NoFocusText = 2,
    FocusText = 3,
}
