using System.Globalization;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;

namespace Ostrel.NoctovaPro.PhotoEditor;

public delegate void SettingsChangedHandler(FullMetadata metadata);

/// <summary>All settings of a photo's sky: five groups, and the one that is open.</summary>
/// <remarks>It keeps no state of its own: who listens decides whether a change holds, and calls <see cref="Refresh"/> with what is true.</remarks>
public sealed partial class MetadataSettings : Control
{
    private const string Texts = "PHOTO_VIEW_EDITOR_TAB_";

    private readonly int[] _chosen = new int[Enum.GetValues<SettingsMode>().Length];
    private FullMetadata _photo;
    private bool _isArOn;
    private bool _hasCurves;

    // The key of what was told last of a closed group or choice.
    private string? _whyClosed;

    /// <summary>The user wants the photo to be so.</summary>
    public event SettingsChangedHandler? SettingsChanged;

    /// <summary>The user has opened another group, or none.</summary>
    public event Action<SettingsMode>? ModeChanged;

    /// <summary>The user wants the service to find the sky.</summary>
    public event Action? SkyMaskAIButtonClicked;

    // Set by the template.
    /// <summary>One for each group, in the order of <see cref="SettingsMode"/>.</summary>
    public IReadOnlyList<MetadataSettingsButton> Tiles { get; set; } = [];
    public Control Category { get; set; } = null!;
    public MetadataSettingsList List { get; set; } = null!;
    public AnimatedTabControl Choices { get; set; } = null!;
    public Slider Slider { get; set; } = null!;
    public SpriteText Value { get; set; } = null!;

    /// <summary>Stands in place of what can't be changed in this photo.</summary>
    public SpriteText Message { get; set; } = null!;
    public ButtonDisabled Reset { get; set; } = null!;
    public ButtonDisabled Apply { get; set; } = null!;

    /// <summary>The photo is being drawn: its groups stay as they are.</summary>
    public Func<bool> IsBlocked { get; set; } = () => false;
    public SettingsMode CurrentMode { get; private set; }

    /// <summary>The user paints what hides the sky.</summary>
    public bool IsSkyMaskSettingSelected => CurrentMode == SettingsMode.AR && Chosen == MetadataSettingsTables.SkyMask && Chosen.IsOpen(_photo);
    public PaintTool Tool { get; private set; } = PaintTool.Brush;

    /// <summary>Something was changed since the group was opened. Where nothing was, there is nothing to give up.</summary>
    public bool IsChanged
    {
        get;
        set
        {
            Apply.Enabled = value;
            if (value == field)
                return;
            field = value;
            NameReset();
        }
    }

    /// <summary>There is a service that finds the sky: it stands beside the tools.</summary>
    public bool HasAiMask { get; set; }

    private MetadataSetting Chosen => MetadataSettingsTables.Of(CurrentMode)[_chosen[(int)CurrentMode]];

    /// <param name="isArOn">The photo has the picture of a camera.</param>
    public void Init(FullMetadata photo, bool isArOn)
    {
        _isArOn = isArOn;
        Array.Clear(_chosen);
        CurrentMode = SettingsMode.Categories;
        Refresh(photo);
    }

    /// <summary>Shows the state that the photo is in.</summary>
    public void Refresh(FullMetadata photo)
    {
        _photo = photo;
        HideReason();
        _hasCurves = MetadataSettingsTables.SupportedCurves(photo).Count > 0;
        if (CurrentMode == SettingsMode.Timelapse && !_hasCurves)
            ChangeMode(SettingsMode.Categories);
        ShowTiles();
        if (CurrentMode == SettingsMode.Categories)
            return;
        List.Refresh(photo, _chosen[(int)CurrentMode]);
        ShowValue(animated: true);
    }

    public void ChangeMode(SettingsMode mode)
    {
        if (CurrentMode == mode)
            return;
        CurrentMode = mode;
        HideReason();
        ShowTiles();
        if (mode != SettingsMode.Categories)
        {
            List.Init(MetadataSettingsTables.Of(mode));
            Choose(_chosen[(int)mode]);
        }

        ModeChanged?.Invoke(mode);
    }

    /// <summary>Once something has changed, what was told of a closed group may not hold any more. Outside the editor nobody needs it.</summary>
    public void HideReason(bool immediately = false)
    {
        if (_whyClosed == null)
            return;
        PhotoNotices.Hide(_whyClosed, immediately);
        _whyClosed = null;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        for (var i = 0; i < Tiles.Count; i++)
        {
            var mode = (SettingsMode)(i + 1);
            Tiles[i].SetTitle(Localization.Localize($"{Texts}{NameOf(mode)}_TITLE"));
            Tiles[i].OnButtonClick = tile => OpenCategory(mode, tile);
        }

        NameReset();
        Apply.SetTitle(Localization.Localize(Texts + "APPLY_BUTTON_TEXT"));
        List.SettingClicked += Choose;
        Choices.ShouldSelect = (name, answer) =>
        {
            var choice = int.Parse(name, CultureInfo.InvariantCulture);
            if (choice == Chosen.Choices.Count)
            {
                answer(false);
                SkyMaskAIButtonClicked?.Invoke();
                return;
            }

            var isOpen = Chosen.IsChoiceOpen(_photo, choice);
            if (!isOpen)
                TellReason($"{Texts}HINT_{Chosen.Name}", Category);
            answer(isOpen);
        };
        Choices.OnElementSelected = (_, tab) => Change(int.Parse(tab.SceneObject.Name, CultureInfo.InvariantCulture));
        Slider.OnChanged = (_, place, _) => Value.Text = Chosen.Format(place);
        Slider.OnSlideEnd = slider => Change(slider.Progress);
    }

    private void NameReset() => Reset.SetTitle(Localization.Localize(Texts + (IsChanged ? "RESET_BUTTON_TEXT" : "BACK_BUTTON_TEXT")));

    private static string NameOf(SettingsMode mode) => mode.ToString().ToUpperInvariant();

    private bool IsOpen(SettingsMode mode) => mode switch
    {
        SettingsMode.AR => _isArOn,
        SettingsMode.Timelapse => _hasCurves,
        _ => true,
    };

    private void OpenCategory(SettingsMode mode, Button tile)
    {
        if (IsBlocked())
            return;
        if (IsOpen(mode))
            ChangeMode(mode);
        else
            TellReason($"{Texts}DISABLED_{NameOf(mode)}_CATEGORY_TEXT", tile);
    }

    private void TellReason(string key, Control beside)
    {
        // Whoever asks about another group doesn't wait for the end of the first answer.
        if (_whyClosed != key)
            HideReason(immediately: true);
        PhotoNotices.Tell(_whyClosed = key, beside);
    }

    private void Choose(int index)
    {
        (_chosen[(int)CurrentMode], Tool) = (index, PaintTool.Brush);
        List.Refresh(_photo, index);
        if (Chosen.Choices.Count > 0)
        {
            string[] further = HasAiMask && Chosen == MetadataSettingsTables.SkyMask ? [Texts + "FIND_SKY"] : [];
            Choices.Init([.. Chosen.Choices.Concat(further).Select(key => Localization.Localize(key))]);
        }

        ShowValue(animated: false);
    }

    private void Change(double value)
    {
        if (Chosen == MetadataSettingsTables.SkyMask)
        {
            Tool = (PaintTool)value;
            return;
        }

        var photo = _photo;
        Chosen.Write(ref photo, value);
        SettingsChanged?.Invoke(photo);
    }

    private void ShowTiles()
    {
        for (var i = 0; i < Tiles.Count; i++)
            Tiles[i].SetState((SettingsMode)(i + 1) == CurrentMode, IsOpen((SettingsMode)(i + 1)));
    }

    private void ShowValue(bool animated)
    {
        var (isOpen, isChoice, value) =
            (Chosen.IsOpen(_photo), Chosen.Choices.Count > 0, Chosen == MetadataSettingsTables.SkyMask ? (int)Tool : Chosen.Read(_photo));
        Message.SetActive(!isOpen);
        Choices.SetActive(isOpen && isChoice);
        Slider.Parent!.SetActive(isOpen && !isChoice);
        if (!isChoice)
        {
            Slider.Progress = value;
            Value.Text = Chosen.Format(value);
        }
        else if (value >= 0)
        {
            // What the sky was set to, this photo may lack.
            var choice = Chosen.IsChoiceOpen(_photo, (int)value) ? (int)value : 0;
            Choices.SelectElement(choice.ToString(CultureInfo.InvariantCulture), animated);
        }

        Choices.EnableTab(value >= 0);
        ShowClosedChoices();
    }

    private void ShowClosedChoices()
    {
        for (var i = 0; i < Choices.Elements.Count; i++)
        {
            var title = Choices.Elements.GetAt(i).Value.GetChildRecursively<SpriteText>("off")!;
            title.ColorTag = i >= Chosen.Choices.Count || Chosen.IsChoiceOpen(_photo, i) ? "SecondaryTextColor" : "DisabledColor";
            title.ColorizeByTag(Styles.Instance.ColorByKey);
        }
    }
}
