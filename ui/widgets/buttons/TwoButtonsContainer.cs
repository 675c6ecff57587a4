namespace Ostrel;

/// <summary>One or two buttons side by side, as wide as their captions need. Two get the same width and the same size of text.</summary>
/// <remarks>Its owner calls <see cref="LayoutControl"/> from its own layout.</remarks>
public class TwoButtonsContainer : Control
{
    // Sizes of the captions: as the style sheet wants them, and as set here.
    private readonly float[] _wantedSizes = new float[2];
    private readonly float[] _givenSizes = new float[2];
    private (float Width, float Scale, bool First, bool Second, string FirstText, string SecondText) _laidOut;
    private bool _init;

    public Button? FirstButton { get; set; }
    public SpriteText? FirstText { get; set; }
    public Button? SecondButton { get; set; }
    public SpriteText? SecondText { get; set; }

    /// <summary>First and second.</summary>
    public (Button? Button, SpriteText? Text, bool Enabled)[] Buttons
    {
        get
        {
            FirstInit();
            return field;
        }
        set;
    } = [];

    public bool IsAnyActive => Buttons.Any(entry => entry.Button is { SceneObject.Active: true });

    /// <param name="index">0 or 1.</param>
    /// <param name="enabled">It is shown if it has a text too.</param>
    public void InitButton(int index, bool enabled, string text, Action<Button>? onButtonClick)
    {
        if (index is not (0 or 1))
            return;
        ref var entry = ref Buttons[index];
        entry.Enabled = enabled;
        if (entry.Text != null)
            entry.Text.Text = text;
        if (entry.Button == null)
            return;
        entry.Button.OnButtonClick = onButtonClick;
        entry.Button.SetActive(enabled && !string.IsNullOrEmpty(text));
    }

    public void SetActiveButtons(bool first, bool second)
    {
        (Buttons[0].Enabled, Buttons[1].Enabled) = (first, second);
        Buttons[0].Button?.SetActive(first);
        Buttons[1].Button?.SetActive(second);
    }

    /// <summary>Gives the buttons their widths. Cheap while nothing has changed.</summary>
    /// <param name="maxWidth">In points.</param>
    public void LayoutControl(float maxWidth)
    {
        if (Buttons is not [{ Button: { } first, Text: { } firstCaption }, { Button: { } second, Text: { } secondCaption }])
            return;
        var now = (maxWidth, PixelScale, first.SceneObject.Active, Buttons[1].Enabled, firstCaption.Text, secondCaption.Text);
        var isRestyled = TakeSize(0, firstCaption) | TakeSize(1, secondCaption);
        if (now == _laidOut && !isRestyled)
            return;
        _laidOut = now;

        // What an earlier layout has made smaller may have room again.
        (firstCaption.BaseCharacterSize, secondCaption.BaseCharacterSize) = (_wantedSizes[0], _wantedSizes[1]);
        (firstCaption.RealCharacterSize, secondCaption.RealCharacterSize) = (_wantedSizes[0], _wantedSizes[1]);
        if (Buttons[1].Enabled)
            LayoutTwo(first, firstCaption, second, secondCaption, (maxWidth - BorderMin.X - BorderMax.X) / 2);
        else
            LayoutOne(first, firstCaption, maxWidth);
        (_givenSizes[0], _givenSizes[1]) = (firstCaption.BaseCharacterSize, secondCaption.BaseCharacterSize);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FirstInit();
    }

    private void FirstInit()
    {
        if (_init)
            return;
        _init = true;
        Buttons = [(FirstButton, FirstText, false), (SecondButton, SecondText, false)];
        UIUtils.ChangeFontRecursively(SceneObject, Styles.Instance.FontSizeByKey);
    }

    private void LayoutOne(Button button, SpriteText caption, float maxWidth)
    {
        button.Anchor[0] = AnchorRule.CENTER;
        var width = Math.Min(WantedWidth(button, caption), maxWidth);
        SetWidth(button, caption, width);
        DesignSize = DesignSize with { X = width };
    }

    private void LayoutTwo(Button first, SpriteText firstCaption, Button second, SpriteText secondCaption, float budget)
    {
        first.Anchor[0] = AnchorRule.MAX_SIDE;
        var width = Math.Min(Math.Max(WantedWidth(first, firstCaption), WantedWidth(second, secondCaption)), budget);
        SetWidth(first, firstCaption, width);
        SetWidth(second, secondCaption, width);
        firstCaption.BaseCharacterSize = secondCaption.BaseCharacterSize = Math.Min(firstCaption.RealCharacterSize, secondCaption.RealCharacterSize);
        DesignSize = DesignSize with { X = 2 * width };
    }

    private static float WantedWidth(Button button, SpriteText caption) =>
        button.SceneObject.Active ? caption.GetTextSizeSimple(caption.Text).X + caption.BorderMin.X + caption.BorderMax.X : 0;

    private static void SetWidth(Button button, SpriteText caption, float width)
    {
        button.DesignSize = button.DesignSize with { X = width };
        caption.SetExpectedWidth(width - caption.BorderMin.X - caption.BorderMax.X);
    }

    /// <summary>True when the style sheet has set another size since.</summary>
    private bool TakeSize(int index, SpriteText caption)
    {
        if (caption.BaseCharacterSize == _givenSizes[index])
            return false;
        _wantedSizes[index] = caption.BaseCharacterSize;
        return true;
    }
}
