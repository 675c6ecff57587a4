namespace Ostrel;

/// <summary>A field that takes typed text while it has the focus.</summary>
public interface IEditText
{
    string Text { get; set; }

    /// <summary>The next letter takes the place of all.</summary>
    void SelectAll();
}
