using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>The endless row of words under the time machine's scale: years, months, days or parts of one. A tap on a word tells its date.</summary>
/// <remarks>Words that stay in view are kept when the strip moves on or begins anew, and those that leave are used again.</remarks>
public partial class CalendarSpinner : Control
{
    private const int CacheCount = 10;
    private const float Nothing = 1e-10f;

    private readonly Dictionary<int, CaptionText> _requiredItems = [];
    private readonly HashSet<CaptionText> _requiredTexts = [];
    private readonly List<CaptionText> _removeItems = [];
    private readonly Dictionary<int, CaptionText> _createItems = [];
    private readonly Dictionary<CaptionText, SpinnerCaption> _captionObjects = [];
    private readonly Stack<SpinnerCaption> _objectsCache = [];
    private EndlessList? _endlessList;
    private AstroDate _centerDate;
    private TimePickMode _mode;
    private float _reducedFontSize;
    private float _finalMaxCaptionWidth;
    private bool _amPm;
    private bool _needReduceFont;
    private bool _resetContent;
    private (int First, int Last) _shown;
    private float _measuredFor;
    private Vector2 _prevSize;

    public delegate void DateClickedEventHandler(AstroDate date);

    /// <summary>The beginning of the year, month, day ... whose word was tapped.</summary>
    public event DateClickedEventHandler? DateClicked;

    /// <summary>A <see cref="SpinnerCaption"/>.</summary>
    public Template? ItemTemplate { get; set; }

    /// <summary>Only measures widths.</summary>
    public Template? TextTemplate { get; set; }
    public SpriteMask? SpriteMask { get; set; }

    /// <summary>Points, as the next one.</summary>
    public int MinCaptionWidth { get; set; }
    public int MaxCaptionWidth { get; set; }

    /// <summary>Key of the style sheet for the size of the words.</summary>
    public string FontSizeTag { get; set; } = "CaptionSize";

    /// <summary>Place of the scale's middle, in units from the beginning of the first one. Before <see cref="Init"/> it is ignored.</summary>
    public float Position
    {
        set
        {
            if (_endlessList == null)
                return;
            _endlessList = _endlessList.SetPosition(value, out var changed);
            if (!changed)
                return;
            _resetContent = true;
            if (IsRunning)
                Layout(Parent);
        }
    }

    private float NormalFontSize => Styles.Instance.FontSizeByKey(FontSizeTag);

    /// <param name="centerDate">Lies in the unit from which positions count.</param>
    /// <param name="segmentWidth">Points for one unit.</param>
    public void Init(AstroDate centerDate, TimePickMode mode, float segmentWidth, float position, bool amPm)
    {
        if (_measuredFor != NormalFontSize)
            Measure();
        _endlessList = new EndlessList(Size(true).X, segmentWidth, position);

        _mode = mode;
        _amPm = amPm;
        _centerDate = centerDate;
        _resetContent = true;
        _shown = (0, -1);

        // On a covered screen the width may be that of another scale: the next layout measures anew.
        _prevSize = Vector2.Zero;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (_endlessList == null)
            return;
        var points = Size(true);
        if ((points - _prevSize).LengthSquared() >= Nothing)
        {
            (_prevSize, _endlessList, _resetContent) = (points, _endlessList.SetWidth(points.X), true);
            _shown = (0, -1);
        }

        if (!_resetContent)
            return;
        _resetContent = false;
        var (first, last) = _shown;
        if (first != _endlessList.First || last != _endlessList.Last)
            Rebuild(_endlessList);
        var nearest = (int)MathF.Floor(_endlessList.RelativePosition);
        foreach (var caption in _captionObjects.Values)
        {
            caption.BorderMin = caption.BorderMin with { X = _endlessList.GetBorder(caption.Index) };
            SetColor(caption, caption.Index == nearest);
        }
    }

    protected override void OnDestroy()
    {
        _captionObjects.Clear();
        _objectsCache.Clear();
        base.OnDestroy();
    }

    private void Rebuild(EndlessList list)
    {
        _shown = (list.First, list.Last);
        _requiredItems.Clear();
        _requiredTexts.Clear();
        _removeItems.Clear();
        _createItems.Clear();
        for (var i = list.First; i <= list.Last; i++)
            _requiredTexts.Add(_requiredItems[i] = new CaptionText(_amPm, _centerDate, _mode, i));
        foreach (var shown in _captionObjects.Keys)
            if (!_requiredTexts.Contains(shown))
                _removeItems.Add(shown);
        foreach (var (index, text) in _requiredItems)
        {
            if (_captionObjects.TryGetValue(text, out var caption))
                caption.Index = index;
            else
                _createItems[index] = text;
        }

        foreach (var text in _removeItems)
        {
            _captionObjects.Remove(text, out var caption);
            caption!.SetActive(false);
            _objectsCache.Push(caption);
        }

        foreach (var (index, text) in _createItems)
            if (TakeCaption() is { } caption)
            {
                // Two indices of one day can't be told apart where the clocks change: the later one stands.
                if (_captionObjects.Remove(text, out var twin))
                {
                    twin.SetActive(false);
                    _objectsCache.Push(twin);
                }

                caption.Init(text.Text, MinCaptionWidth, _finalMaxCaptionWidth, _ => DateClicked?.Invoke(text.Date));
                caption.Index = index;
                _captionObjects[text] = caption;
            }

        while (_objectsCache.Count > CacheCount)
        {
            var caption = _objectsCache.Pop();
            SpriteMask?.Remove(caption.TextTransform);
            caption.SceneObject.Destroy();
        }

        var size = _needReduceFont && _mode == TimePickMode.Year && _captionObjects.Keys.Any(static text => text.HasEra) ? _reducedFontSize : NormalFontSize;
        foreach (var caption in _captionObjects.Values)
            caption.BaseCharacterSize = size;
    }

    private SpinnerCaption? TakeCaption()
    {
        if (_objectsCache.TryPop(out var cached))
        {
            cached.SetActive(true);
            return cached;
        }

        if (ItemTemplate?.Create(SceneObject).Get<SpinnerCaption>() is not { } made)
            return null;
        UIUtils.ChangeStyleRecursively(made.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        SpriteMask?.Add(made.TextTransform);
        return made;
    }

    /// <summary>The unit in which the moment lies stands out.</summary>
    private static void SetColor(SpinnerCaption caption, bool isNearest)
    {
        var tag = isNearest ? "TextColor" : "SecondaryTextColor";
        if (caption.SpriteText.ColorTag == tag)
            return;
        caption.SpriteText.ColorTag = tag;
        caption.SpriteText.ColorizeByTag(Styles.Instance.ColorByKey);
    }

    /// <summary>Years before Christ are the widest words: where they don't fit, the years in view are written smaller with them.</summary>
    private void Measure()
    {
        _measuredFor = NormalFontSize;
        (_reducedFontSize, _finalMaxCaptionWidth, _needReduceFont) = (_measuredFor, MaxCaptionWidth, false);
        if (TextTemplate?.Create(SceneObject) is not { } made)
            return;
        UIUtils.ChangeStyleRecursively(made, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        if (made.Get<SpriteText>() is { } text)
        {
            var (ad, bc) = (DateText.DefaultAdYear, DateText.DefaultBcYear);
            var widest = Width(ad, _measuredFor) > Width(bc, _measuredFor) ? ad : bc;
            var width = Width(widest, _measuredFor);
            if (_measuredFor >= 1 && width > MaxCaptionWidth)
            {
                _needReduceFont = true;
                for (var size = _measuredFor; size >= 1 && width > MaxCaptionWidth;)
                {
                    width = Width(widest, size);
                    _reducedFontSize = --size;
                }

                _finalMaxCaptionWidth = width;
            }

            float Width(string words, float size) => text.GetTextWidthForCharacterSize(words, size);
        }

        made.Destroy();
    }
}
