/*
 * Joins the content and an optional bar into one page. Init places both and looks up the bar's
 * parts, so it comes before the other calls; a part that isn't found stays null, and whatever
 * concerns it is skipped. Open and Close then switch the edit field and pass the event on to the
 * content.
 */
namespace Ostrel;

/// <summary>A page of a menu: its rows, or a page of the web, and a title bar above them.</summary>
public class NewMenuTab : Control
{
    public Control? Content { get; protected set; }
    private Control? _bar;
    private Control? _barSafeZonesControl;
    private SpriteText? _text;
    private EditText? _editText;
    private Button? _backButton;


    /// <summary>None for a page without one.</summary>
    public Control? Bar => _bar;

    public string Title { set => _text?.Text = value; }

    /// <summary>Moves the page to the side, in points.</summary>
    public float Shift
    {
        set
        {
            // Opposite values on the two sides move both edges alike and keep the width: 300 puts
            // the left and the right edge 300 further right.
            BorderMin = BorderMin with { X = value };
            BorderMax = BorderMax with { X = -value };
        }
    }

    public virtual void Init(Control content, Control? bar, bool createDefaultBar)
    {
        Content = content;
        content.SceneObject.Name = "Content";
        content.SceneObject.SetParent(SceneObject);
        content.Anchor = [AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE];
        // A given bar wins over the default one, which is made on request only.
        _bar = bar ?? (createDefaultBar ? CreateBar() : null);
        if (_bar != null)
        {
            _bar.SceneObject.SetParent(SceneObject);
            var search = _bar.GetChildRecursively<Control>("SearchBar");
            _text = _bar.GetChildRecursively<SpriteText>("Title");
            _backButton = _bar.GetChildRecursively<Button>("BackButton");
            _barSafeZonesControl = _bar.GetChildRecursively<Control>("SafeZone");
            // Searched from the whole page and not just the bar, but only when there is a bar.
            _editText = this.GetChildRecursively<EditText>("EditField");
            // Keeps the content below the bar: a bar 44 high gives a top border of 44.
            content.BorderMax = content.BorderMax with { Y = _bar.DesignSize.Y };
            if (_barSafeZonesControl != null)
                foreach (var part in (Control?[])[search, _text, _backButton])
                    part?.SceneObject.SetParent(_barSafeZonesControl.SceneObject);
        }

        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    public virtual void Open()
    {
        _editText?.SetActive(true);
        if (Content is WebView page)
        {
            // It may not have had its first frame yet.
            page.Init();
            page.SetVisibility(true);
        }

        ResetContent();
        _editText?.Text = "";
    }

    public virtual void Close()
    {
        _editText?.SetActive(false);
        (Content as NewMenuList)?.Close();
    }

    /// <summary>
    /// Opens the items after each reset, so they can be opened several times without a Close in
    /// between.
    /// </summary>
    public void ResetContent()
    {
        (Content as ListControl)?.ResetContent();
        (Content as NewMenuList)?.Open();
    }

    public void ScrollToRow(int row) => (Content as ListControl)?.ScrollToItem(0, row, true);

    /// <summary>
    /// Null hides the button; a new action replaces the one before.
    /// </summary>
    public void SetBackAction(Action? action)
    {
        if (_backButton == null)
            return;
        _backButton.SetActive(action != null);
        _backButton.OnButtonClick = _ => action?.Invoke();
    }

    private static Control? CreateBar() => MenuBuilder.Instance.Create<Control>("TitleBar", null, true);
}
