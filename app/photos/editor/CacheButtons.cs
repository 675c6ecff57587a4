namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>The bar over a photo that is being edited: the way out, the way back through the changes, and the end of the work.</summary>
public sealed class CacheButtons : Control
{
    private const string Texts = "PHOTO_VIEW_EDITOR_TAB_";
    private const float LeastTitle = 200, Gap = 8;

    // Set by the template.
    public ButtonDisabled Back { get; set; } = null!;
    public ButtonDisabled Undo { get; set; } = null!;
    public ButtonDisabled Redo { get; set; } = null!;
    public SpriteText Title { get; set; } = null!;
    public ButtonDisabled Save { get; set; } = null!;

    public event Action? BackClicked;
    public event Action? SaveClicked;
    public event Action? UndoClicked;
    public event Action? RedoClicked;

    // What the buttons are asked for in every frame.
    public Func<bool> IsSavable { get; set; } = () => false;
    public Func<bool> IsUndoable { get; set; } = () => false;
    public Func<bool> IsRedoable { get; set; } = () => false;

    /// <summary>While a group of settings is open, the bar names it: in a narrow window nothing else does.</summary>
    public void ShowMode(SettingsMode mode) =>
        Title.Text = Localization.Localize(mode == SettingsMode.Categories ? Texts + "TITLE" : $"{Texts}{mode.ToString().ToUpperInvariant()}_TITLE");

    public override void OnLayout()
    {
        base.OnLayout();

        // In the middle of the bar, or where a narrow one has room.
        var (left, right) = (Title.BorderMin.X, Save.DesignSize.X + Save.BorderMax.X + Gap);
        Title.BorderMax = new(Size(inPoints: true).X - (2 * left) < LeastTitle ? right : left, 0);
        (Save.Enabled, Undo.Enabled, Redo.Enabled) = (IsSavable(), IsUndoable(), IsRedoable());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Back.SetTitle(Localization.Localize("PHOTO_VIEW_EDITOR_TAB_CANCEL_BUTTON_TEXT"));
        Save.SetTitle(Localization.Localize("PHOTO_VIEW_EDITOR_TAB_DONE_BUTTON_TEXT"));
        Back.OnButtonClick = _ => BackClicked?.Invoke();
        Save.OnButtonClick = _ => SaveClicked?.Invoke();
        Undo.OnButtonClick = _ => UndoClicked?.Invoke();
        Redo.OnButtonClick = _ => RedoClicked?.Invoke();
    }
}
