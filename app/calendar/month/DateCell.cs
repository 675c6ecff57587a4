using System.Globalization;
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>What stands behind a day's number.</summary>
public enum SubstrateColor { None = 0, WithoutDate = 1, WithDate = 2, Selected = 3 }

/// <summary>One day of a month table, or a weekday's name above it: its text, a frame for today, and a dot for each event.</summary>
public class DateCell : Control
{
    private const int MaxCountDots = 4;

    private readonly Sprite?[] _dots = new Sprite?[MaxCountDots];
    private Sprite9? _frame;

    public delegate void CellClickDelegate(int day);

    public event CellClickDelegate? CellClick;

    public SpriteText Date { get; set; } = null!;
    public Template? DotTemplate { get; set; }
    public Template? FrameTemplate { get; set; }

    /// <summary>Days have one, names of weekdays don't.</summary>
    public Button? Button { get; set; }

    /// <summary>Behind an empty cell, a day, and the chosen day.</summary>
    public Sprite9?[] Substrates { get; set; } = [];

    /// <summary>Between two dots, in points.</summary>
    public float DotBorder { get; set; } = 2;

    public string Text => Date.Text;

    public void SetDate(string text, int eventCount)
    {
        Date.Text = text;
        UpdateEvents(eventCount);
    }

    public void Select(bool isSelected)
    {
        var hasDate = Text.Length > 0;
        Date.ColorTag = isSelected ? "CalendarTextSelected" : "CalendarTextNormal";
        Date.Font = isSelected ? InterfaceFonts.Bold : InterfaceFonts.Regular;
        UpdateSubstrate(!hasDate ? SubstrateColor.WithoutDate : isSelected ? SubstrateColor.Selected : SubstrateColor.WithDate);
        Button?.MouseControl = hasDate;
        UIUtils.ColorizeRecursively(SceneObject, Styles.Instance.ColorByKey);
    }

    public void UpdateSubstrate(SubstrateColor color)
    {
        for (var i = 0; i < Substrates.Length; i++)
            Substrates[i]?.SetActive(i + 1 == (int)color);
    }

    /// <summary>At most four are shown.</summary>
    public void UpdateEvents(int eventCount)
    {
        if (Substrates.Length == 0)
            return;
        for (var i = 0; i < MaxCountDots; i++)
        {
            var isShown = i < eventCount && Text.Length > 0;
            if (isShown && _dots[i] == null && DotTemplate?.Create(SceneObject).Get<Sprite>() is { } dot)
            {
                dot.BorderMin += new Vector2((dot.DesignSize.X + DotBorder) * i, 0);
                dot.ColorizeByTag(Styles.Instance.ColorByKey);
                _dots[i] = dot;
            }

            _dots[i]?.SetActive(isShown);
        }
    }

    /// <summary>Today has one.</summary>
    public void UpdateFrame(bool isShown)
    {
        if (isShown && _frame == null)
        {
            _frame = FrameTemplate?.Create(SceneObject).Get<Sprite9>();
            _frame?.ColorizeByTag(Styles.Instance.ColorByKey);
        }

        _frame?.SetActive(isShown);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Button?.OnButtonClick = _ =>
        {
            if (int.TryParse(Text, NumberStyles.None, CultureInfo.InvariantCulture, out var day))
                CellClick?.Invoke(day);
        };
    }
}
