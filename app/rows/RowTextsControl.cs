using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The lines of a row: three or four of them, among them a name, a comment and times. They are written anew for another content or size.</summary>
public abstract class RowTextsControl : Control
{
    protected const float NameHeight = 20;

    private Vector2 _prevSize;
    private bool _hasContent;
    private bool _contentReset;

    // From the template.
    public SpriteText NameText { get; set; } = null!;
    public SpriteText CommentText { get; set; } = null!;
    public IndexedHrefText DatePhraseText { get; set; } = null!;

    /// <summary>Where each line begins, below the upper edge: x with three lines, y with four.</summary>
    public Vector2 FirstBorder { get; set; }
    public Vector2 SecondBorder { get; set; }
    public Vector2 ThirdBorder { get; set; }
    public Vector2 FourthBorder { get; set; }

    /// <summary>Set by a list that names the date above its rows: they have only hours.</summary>
    public bool IsDayKnown { get; set; }

    protected float Width => PixelSize.X / PixelScale;
    protected float Height => PixelSize.Y / PixelScale;

    protected bool IsNameWide => RowTexts.IsNameWide(NameText.Text, Width);

    public override void OnLayout()
    {
        if (!_hasContent || (!_contentReset && (PixelSize - _prevSize).LengthSquared() < 1e-10f))
            return;
        (_prevSize, _contentReset) = (PixelSize, false);
        UpdateTexts();
    }

    protected abstract void UpdateTexts();
    protected void RenewTexts() => _hasContent = _contentReset = true;

    /// <summary>Each moment that it names can be clicked.</summary>
    protected void ShowTimes(TimePhraseInfo phrase, Action<SkyParams, int> clicked, Action<SkyParams, int> longPressed)
    {
        DatePhraseText.Text = phrase.Text;
        if (ServiceInitializer.Instance<MaterialsContainer>()?.TextAlphaMaterial is { } material)
            DatePhraseText.TextMaterial = material;
        DatePhraseText.IndexedHrefClicked = (_, index) => Raise(clicked, index);
        DatePhraseText.IndexedHrefLongPressed = (_, index) => Raise(longPressed, index);

        void Raise(Action<SkyParams, int> handler, int index)
        {
            if (index >= 0 && index < phrase.ParamByIndex.Length)
                handler(phrase.ParamByIndex[index], index);
        }
    }
}
