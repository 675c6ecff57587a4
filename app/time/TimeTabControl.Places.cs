namespace Ostrel.NoctovaPro;

// Where the fields stand: spread evenly in the full view, close together in the small one.
public partial class TimeTabControl
{
    private const string HalfOfDayFirst = "%{RT_HOUR_AMPM}";
    private const float PreferredGap = 6;
    private const float SmallViewGap = 12;
    private const float SmallViewHalfGap = 6;
    private const int SmallestText = 13;

    // Left edges in points, by the order of Parts.
    private readonly float[] _fullPlaces = new float[9];
    private readonly float[] _smallPlaces = new float[9];
    private float _preferredWidth;

    private static bool IsHalfOfDayFirst => HasHalves && Localization.Localize("COMMON_TIME_12", "common").StartsWith(HalfOfDayFirst, StringComparison.Ordinal);

    /// <summary>The width at which the full view looks best.</summary>
    public float PreferredWidth
    {
        get
        {
            if (_preferredWidth == 0 || _needToUpdateOffsets)
            {
                Init();
                SetTemplateTexts(float.MaxValue, maxSubstrateBorder, Styles.Instance.FontSizeByKey(normalFontSizeTag), out _);
                (_preferredWidth, _needToUpdateOffsets) = (TabWidths() + (PreferredGap * GapCount), true);
            }

            return _preferredWidth;
        }
    }

    /// <summary>What is free at each side of the control, in points. Only years before Christ reach into it.</summary>
    public float SideRoom { get; set; }

    /// <summary>What the small view may take, in points.</summary>
    public float SmallViewRoom { get; set; } = 280;

    private int GapCount => 6 + (HasHalves ? 1 : 0) + (HasSeconds ? 1 : 0);

    private readonly record struct Gaps(float Left, float Between, bool IsColonWider);

    private float TabWidths() => year.DesignSize.X + month.DesignSize.X + day.DesignSize.X + hour.DesignSize.X + minute.DesignSize.X
        + (HasSeconds ? second.DesignSize.X : 0) + (HasHalves ? amPm.DesignSize.X : 0);

    /// <summary>As wide tabs as there is room for; then smaller letters.</summary>
    private void SetOffsets(float width)
    {
        var sizeTag = normalFontSizeTag;
        var fits = false;
        var gaps = default(Gaps);
        for (var border = maxSubstrateBorder; border <= minSubstrateBorder && !fits; border++)
            fits = SetTemplateTexts(width, border, Styles.Instance.FontSizeByKey(sizeTag), out gaps);
        foreach (var smaller in (ReadOnlySpan<string>)[reducedFontSizeTag, smallestFontSizeTag])
        {
            if (fits)
                break;
            sizeTag = smaller;
            fits = SetTemplateTexts(width, minSubstrateBorder, Styles.Instance.FontSizeByKey(sizeTag), out gaps);
        }

        foreach (var tab in (ReadOnlySpan<DynamicTimeTab>)[year, month, day, hour, minute, second])
            tab.CharacterSizeTag = sizeTag;
        foreach (var part in (ReadOnlySpan<StaticTimeTab>)[colon1, colon2, amPm])
            part.CharacterSizeTag = sizeTag;
        UIUtils.ChangeFontRecursively(SceneObject, Styles.Instance.FontSizeByKey);

        var colon = colon1.DesignSize.X;
        var step = gaps.IsColonWider ? colon : gaps.Between;
        var beforeColon = gaps.IsColonWider ? 0 : (gaps.Between - colon) / 2;
        var at = gaps.Left;
        var isDayFirst = DateTimeFormatter.IsDayFirst;
        at = (isDayFirst ? Put(2, at, day) : Put(0, at, year)) + gaps.Between;
        at = Put(1, at, month) + gaps.Between;
        at = (isDayFirst ? Put(0, at, year) : Put(2, at, day)) + (2 * step);
        if (IsHalfOfDayFirst)
            at = Put(8, at, amPm) + step;
        at = Put(3, at, hour);
        _fullPlaces[6] = at + beforeColon;
        at = Put(4, at + step, minute);
        if (HasSeconds)
        {
            _fullPlaces[7] = at + beforeColon;
            at = Put(5, at + step, second);
        }

        if (HasHalves && !IsHalfOfDayFirst)
            at = Put(8, at + step, amPm);

        // The room that only years before Christ need counts as empty.
        var unused = year.DesignSize.X + (2 * year.SubstrateBorder) - year.GetTextWidth(DateText.DefaultYear);
        var left = _fullPlaces[isDayFirst ? 2 : 0];
        var shift = WholePixel(Math.Clamp((width - at - left - unused) / 2, -left - SideRoom, Math.Max(0, width - at)));
        for (var i = 0; i < _fullPlaces.Length; i++)
            _fullPlaces[i] += shift;

        float Put(int part, float from, Control tab)
        {
            _fullPlaces[part] = from;
            return from + tab.DesignSize.X;
        }
    }

    /// <summary>Sizes all tabs for these letters and borders, and tells whether that leaves gaps between them.</summary>
    private bool SetTemplateTexts(float freeSpace, int border, int fontSize, out Gaps gaps)
    {
        var inset = WholePixel(border);
        amPm.Offset = inset;
        foreach (var tab in (ReadOnlySpan<DynamicTimeTab>)[year, month, day, hour, minute, second])
        {
            tab.SubstrateBorder = inset;
            tab.CalculateDesignSize(fontSize);
        }

        foreach (var part in (ReadOnlySpan<StaticTimeTab>)[colon1, colon2, amPm])
            part.CalculateDesignSize(fontSize);

        var needed = TabWidths();
        var between = WholePixel((freeSpace - needed) / (GapCount + 1));
        var colon = colon1.DesignSize.X;
        var isColonWider = colon > between;
        if (isColonWider)
        {
            needed += (3 + (HasSeconds ? 1 : 0) + (HasHalves ? 1 : 0)) * colon;
            between = WholePixel((freeSpace - needed) / 4);
        }

        if (needed >= freeSpace)
        {
            gaps = new(0, 0, isColonWider);
            return false;
        }

        var yearRoom = year.DesignSize.X - year.GetTextWidthForCharacterSize(DateText.DefaultYear, fontSize);
        var left = Math.Max(between - ((2 * Math.Min(inset, 0)) + yearRoom), 0);
        gaps = new(left, WholePixel((freeSpace - left - needed) / (isColonWider ? 3 : GapCount)), isColonWider);
        return true;
    }

    /// <summary>One line of text in the middle. It is written smaller where it would be too long.</summary>
    private void ArrangeSmallView(float width)
    {
        var size = Styles.Instance.FontSizeByKey(normalFontSizeTag);
        while (true)
        {
            SetSmallSize(size);
            var length = LineUp(0);
            if (length <= SmallViewRoom || size <= SmallestText)
            {
                LineUp(WholePixel((width - length) / 2));
                return;
            }

            size--;
        }
    }

    private void SetSmallSize(int size)
    {
        foreach (var tab in (ReadOnlySpan<DynamicTimeTab>)[year, month, day, hour, minute, second])
            tab.textStatic.BaseCharacterSize = size;
        foreach (var part in (ReadOnlySpan<StaticTimeTab>)[colon1, colon2, amPm])
            part.on.BaseCharacterSize = size;
    }

    /// <summary>Where the line ends that begins here.</summary>
    private float LineUp(float at)
    {
        var isDayFirst = DateTimeFormatter.IsDayFirst;
        at = (isDayFirst ? Put(2, at, day, day.textStatic) : Put(0, at, year, year.textStatic)) + SmallViewGap;
        at = Put(1, at, month, month.textStatic) + SmallViewGap;
        at = (isDayFirst ? Put(0, at, year, year.textStatic) : Put(2, at, day, day.textStatic)) + SmallViewGap;
        if (IsHalfOfDayFirst)
            at = Put(8, at, amPm, amPm.on) + SmallViewHalfGap;
        at = Put(3, at, hour, hour.textStatic);
        at = Put(6, at, colon1, colon1.on);
        at = Put(4, at, minute, minute.textStatic);
        if (HasSeconds)
        {
            at = Put(7, at, colon2, colon2.on);
            at = Put(5, at, second, second.textStatic);
        }

        return HasHalves && !IsHalfOfDayFirst ? Put(8, at + SmallViewHalfGap, amPm, amPm.on) : at;

        float Put(int part, float left, Control tab, SpriteText text)
        {
            var length = text.GetTextSizeSimple(text.Text).X;
            var free = (tab as DynamicTimeTab)?.container is { } room && text.horizontalAlignment == HorizontalAlignment.Right ? room.DesignSize.X - length : 0;
            var inTab = (tab.DesignSize.X - length + free) / 2;
            _smallPlaces[part] = left - inTab;
            return left + length;
        }
    }

    /// <summary>Between both views the fields glide from one place to the other.</summary>
    private void Place()
    {
        var i = 0;
        foreach (var part in (ReadOnlySpan<Control>)[year, month, day, hour, minute, second, colon1, colon2, amPm])
        {
            part.BorderMin = part.BorderMin with { X = WholePixel(_smallPlaces[i] + ((_fullPlaces[i] - _smallPlaces[i]) * _tabViewAlpha)) };
            i++;
        }
    }
}
