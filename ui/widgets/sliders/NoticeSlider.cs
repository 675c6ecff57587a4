using System.Globalization;

namespace Ostrel;

/// <summary>A slider that writes its value beside or above its thumb.</summary>
public class NoticeSlider : Slider
{
    public delegate string? FormatedValueDelegate(double value);

    /// <summary>Writes a progress; without it, or without its answer, the figure is written.</summary>
    public FormatedValueDelegate? FormatedValue { get; set; }

    public Control? Notice { get; set; }
    public SpriteText? NoticeText { get; set; }

    /// <summary>From the slider's lower edge to the notice, in points.</summary>
    public float NoticeBorderY { get; set; } = 50;
    public string Format { get; set; } = "F1";

    public string FormatValue(double progress) =>
        FormatedValue?.Invoke(progress) is { } text ? text : progress.ToString(Format, CultureInfo.InvariantCulture);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Notice != null)
            Notice.BorderMin = Notice.BorderMin with { Y = NoticeBorderY };
        OnChanged += ShowValue;
    }

    protected override void OnDestroy()
    {
        OnChanged -= ShowValue;
        base.OnDestroy();
    }

    private void ShowValue(Slider slider, double progress, bool isMoving)
    {
        if (FormatValue(progress) is not { Length: > 0 } text || NoticeText == null)
            return;
        if (Notice != null)
            Notice.DesignSize = Notice.DesignSize with { X = NoticeText.GetTextSizeSimple(text).X + NoticeText.BorderMin.X + NoticeText.BorderMax.X };
        NoticeText.Text = text;
    }
}
