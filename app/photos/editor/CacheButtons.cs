namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>The bar over a photo that is being edited: the way out, the way back through the changes, and the end of the work.</summary>
public sealed class CacheButtons : Control
{
    private const string Texts = "PHOTO_VIEW_EDITOR_TAB_";
    private const float ButtonSize = 40, LeastTitle = 200, Gap = 8;

    // For the longest words of all languages: with room round them, and as small as they may become.
    private static readonly Widths _wide = new(Margin: 20, Back: 112, BeforeUndo: 27, BeforeRedo: 7, Save: 104);
    private static readonly Widths _narrow = new(Margin: 12, Back: 96, BeforeUndo: 0, BeforeRedo: 0, Save: 80);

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

        // The title stands in the middle of the bar, or where there is room. In a narrow window the buttons leave it some.
        var width = Size(inPoints: true).X;
        var its = width - _wide.Left - _wide.Right < LeastTitle ? _narrow : _wide;
        (Back.DesignSize, Back.BorderMin) = (new(its.Back, ButtonSize), new(its.Margin, 0));
        (Save.DesignSize, Save.BorderMax) = (new(its.Save, ButtonSize), new(its.Margin, 0));
        Redo.BorderMin = new(its.Left - ButtonSize, 0);
        Undo.BorderMin = new(Redo.BorderMin.X - its.BeforeRedo - ButtonSize, 0);
        Title.BorderMin = new(its.Left, 0);
        Title.BorderMax = new(width - (2 * its.Left) < LeastTitle ? its.Right : its.Left, 0);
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

    private sealed record Widths(float Margin, float Back, float BeforeUndo, float BeforeRedo, float Save)
    {
        /// <summary>What the title has to leave free on both sides.</summary>
        public float Left => Margin + Back + BeforeUndo + ButtonSize + BeforeRedo + ButtonSize;
        public float Right => Save + Margin + Gap;
    }
}
