/*
 * Works out where each field of the date and time stands in two views and blends between them. For
 * the full view, SetOffsets tries SetTemplateTexts with ever narrower tabs, then smaller letters,
 * and writes _fullPlaces. For the small view, ArrangeSmallView shrinks the texts, lines them up
 * with LineUp and writes _smallPlaces. Place mixes both arrays by _tabViewAlpha and moves the
 * fields. LineUp measures the shown texts and the tab widths, so SetOffsets and new texts come
 * before ArrangeSmallView, and Place comes last.
 */
namespace Ostrel.NoctovaPro;

// Where the fields stand: spread evenly in the full view, close together in the small one.
public partial class TimeTabControl
{
    private const string HalfOfDayFirst = "%{RT_HOUR_AMPM}";
    private const float PreferredGap = 6;
    private const float SmallViewGap = 12;
    private const float SmallViewHalfGap = 6;
    private const int SmallestText = 13;

    // Free between the fields and the buttons at their sides.
    private const float BesideButton = 8;

    // Left edges in points, by the order of Parts.
    private readonly float[] _fullPlaces = new float[9];
    /// <summary>
    /// In both arrays 0 to 5 are Year, Month, Day, Hour, Minute and Second, 6 and 7 the colons, 8
    /// AmPm. The numbers given to Put and the list in Place have to keep this order.
    /// </summary>
    private readonly float[] _smallPlaces = new float[9];
    private float _preferredWidth;

    private static bool IsHalfOfDayFirst => HasHalves && Localization.Localize("COMMON_TIME_12", "common").StartsWith(HalfOfDayFirst, StringComparison.Ordinal);

    /// <summary>The width at which the full view looks best.</summary>
    public float PreferredWidth
    {
        get
        {
            // Measuring overwrites the sizes of the tabs with those for unlimited room. So the
            // flag is set again, and the next layout fits them to the real width.
            if (_preferredWidth == 0 || _needToUpdateOffsets)
            {
                Init();
                SetTemplateTexts(float.MaxValue, MaxSubstrateBorder, Styles.Instance.FontSizeByKey(NormalFontSizeTag), out _);
                (_preferredWidth, _needToUpdateOffsets) = (TabWidths() + (PreferredGap * GapCount), true);
            }

            return _preferredWidth;
        }
    }

    /// <summary>What is free at each side of the control, in points. Only years before Christ reach into it.</summary>
    public float SideRoom { get; set; }

    /// <summary>What the small view may take, in points.</summary>
    public float SmallViewRoom
    {
        get;
        // The right side is evaluated before the assignment, so field is still the old value
        // there.
        set => (field, _needsLayout) = (value, _needsLayout || field != value);
    } = 280;

    /// <summary>
    /// Without seconds and halves: two gaps within the date, two between date and time, one between
    /// hour and minute, one at the right end. The left end comes on top, hence the + 1 in
    /// SetTemplateTexts.
    /// </summary>
    private int GapCount => 6 + (HasHalves ? 1 : 0) + (HasSeconds ? 1 : 0);

    private readonly record struct Gaps(float Left, float Between, bool IsColonWider);

    private float TabWidths() => Year.DesignSize.X + Month.DesignSize.X + Day.DesignSize.X + Hour.DesignSize.X + Minute.DesignSize.X
        + (HasSeconds ? Second.DesignSize.X : 0) + (HasHalves ? AmPm.DesignSize.X : 0);

    /// <summary>As wide tabs as there is room for; then smaller letters.</summary>
    private void SetOffsets(float width)
    {
        var sizeTag = NormalFontSizeTag;
        var fits = false;
        var gaps = default(Gaps);
        // A border nearer to 0 makes a narrower tab, so the first that fits is the widest
        // possible. From -9 to -2 that is at most eight tries.
        for (var border = MaxSubstrateBorder; border <= MinSubstrateBorder && !fits; border++)
            fits = SetTemplateTexts(width, border, Styles.Instance.FontSizeByKey(sizeTag), out gaps);
        foreach (var smaller in (ReadOnlySpan<string>)[ReducedFontSizeTag, SmallestFontSizeTag])
        {
            if (fits)
                break;
            sizeTag = smaller;
            fits = SetTemplateTexts(width, MinSubstrateBorder, Styles.Instance.FontSizeByKey(sizeTag), out gaps);
        }

        if (!fits && _dateText is { HasEra: false })
        {
            // Years before Christ have to do without their room, and tabs are as narrow as their texts.
            var widest = Year.DefaultText;
            // Swapped only while measuring: FitYear remembers which template is set and would not
            // restore it. The tabs keep the narrow sizes.
            Year.DefaultText = DateText.DefaultYear;
            SetTemplateTexts(width, 0, Styles.Instance.FontSizeByKey(sizeTag), out gaps);
            Year.DefaultText = widest;
        }

        foreach (var tab in (ReadOnlySpan<DynamicTimeTab>)[Year, Month, Day, Hour, Minute, Second])
            tab.CharacterSizeTag = sizeTag;
        foreach (var part in (ReadOnlySpan<StaticTimeTab>)[Colon1, Colon2, AmPm])
            part.CharacterSizeTag = sizeTag;
        UIUtils.ChangeFontRecursively(SceneObject, Styles.Instance.FontSizeByKey);

        var colon = Colon1.DesignSize.X;
        // A colon of 4 in a gap of 10 begins 3 after the digits. One wider than the gap fills the
        // whole step and begins right at them.
        var step = gaps.IsColonWider ? colon : gaps.Between;
        var beforeColon = gaps.IsColonWider ? 0 : (gaps.Between - colon) / 2;
        var at = gaps.Left;
        var isDayFirst = DateTimeFormatter.IsDayFirst;
        at = (isDayFirst ? Put(2, at, Day) : Put(0, at, Year)) + gaps.Between;
        at = Put(1, at, Month) + gaps.Between;
        at = (isDayFirst ? Put(0, at, Year) : Put(2, at, Day)) + (2 * step);
        if (IsHalfOfDayFirst)
            at = Put(8, at, AmPm) + step;
        at = Put(3, at, Hour);
        _fullPlaces[6] = at + beforeColon;
        at = Put(4, at + step, Minute);
        if (HasSeconds)
        {
            _fullPlaces[7] = at + beforeColon;
            at = Put(5, at + step, Second);
        }

        if (HasHalves && !IsHalfOfDayFirst)
            at = Put(8, at + step, AmPm);

        // The room that only years before Christ need counts as empty.
        var unused = Year.DesignSize.X + (2 * Year.SubstrateBorder) - Year.GetTextWidth(DateText.DefaultYear);
        var left = _fullPlaces[isDayFirst ? 2 : 0];
        var beside = fits ? SideRoom : Math.Max(SideRoom, BesideButton);
        // Centres the row as if the unused room were blank space at its left end. With width 360,
        // at 350, left 0 and unused 30 that is -10; a SideRoom of 8 limits it to -8. The upper
        // bound doesn't drop below 0, because Math.Clamp throws when the bounds are reversed.
        var shift = WholePixel(Math.Clamp((width - at - left - unused) / 2, -left - beside, Math.Max(0, width - at)));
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
        AmPm.Offset = inset;
        foreach (var tab in (ReadOnlySpan<DynamicTimeTab>)[Year, Month, Day, Hour, Minute, Second])
        {
            tab.SubstrateBorder = inset;
            tab.CalculateDesignSize(fontSize);
        }

        foreach (var part in (ReadOnlySpan<StaticTimeTab>)[Colon1, Colon2, AmPm])
            part.CalculateDesignSize(fontSize);

        var needed = TabWidths();
        var between = WholePixel((freeSpace - needed) / (GapCount + 1));
        var colon = Colon1.DesignSize.X;
        var isColonWider = colon > between;
        if (isColonWider)
        {
            // After the date each step is a colon wide: two before the time, one before the
            // minutes, one more each for seconds and AmPm. Four gaps share the rest: both ends and
            // two within the date.
            needed += (3 + (HasSeconds ? 1 : 0) + (HasHalves ? 1 : 0)) * colon;
            between = WholePixel((freeSpace - needed) / 4);
        }

        if (needed >= freeSpace)
        {
            gaps = new(0, 0, isColonWider);
            return false;
        }

        var yearRoom = Year.DesignSize.X - Year.GetTextWidthForCharacterSize(DateText.DefaultYear, fontSize);
        // Blank room in the year's template counts towards the left gap. With a gap of 12, an
        // inset of -9, a year tab of 73 and a plain year of 50, 23 - 18 = 5 is blank, so left is
        // 7.
        var left = Math.Max(between - ((2 * Math.Min(inset, 0)) + yearRoom), 0);
        gaps = new(left, WholePixel((freeSpace - left - needed) / (isColonWider ? 3 : GapCount)), isColonWider);
        return true;
    }

    /// <summary>One line of text in the middle. It is written smaller where it would be too long.</summary>
    private void ArrangeSmallView(float width)
    {
        var size = Styles.Instance.FontSizeByKey(NormalFontSizeTag);
        while (true)
        {
            SetSmallSize(size);
            // Begun at 0, the returned end is the length; the call below then writes the centred
            // places. At SmallestText even a line that is too long is accepted, which ends the
            // loop.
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
        foreach (var tab in (ReadOnlySpan<DynamicTimeTab>)[Year, Month, Day, Hour, Minute, Second])
            tab.TextStatic.BaseCharacterSize = size;
        foreach (var part in (ReadOnlySpan<StaticTimeTab>)[Colon1, Colon2, AmPm])
            part.On.BaseCharacterSize = size;
    }

    /// <summary>Where the line ends that begins here.</summary>
    private float LineUp(float at)
    {
        var isDayFirst = DateTimeFormatter.IsDayFirst;
        at = (isDayFirst ? Put(2, at, Day, Day.TextStatic) : Put(0, at, Year, Year.TextStatic)) + SmallViewGap;
        at = Put(1, at, Month, Month.TextStatic) + SmallViewGap;
        at = (isDayFirst ? Put(0, at, Year, Year.TextStatic) : Put(2, at, Day, Day.TextStatic)) + SmallViewGap;
        if (IsHalfOfDayFirst)
            at = Put(8, at, AmPm, AmPm.On) + SmallViewHalfGap;
        at = Put(3, at, Hour, Hour.TextStatic);
        at = Put(6, at, Colon1, Colon1.On);
        at = Put(4, at, Minute, Minute.TextStatic);
        if (HasSeconds)
        {
            at = Put(7, at, Colon2, Colon2.On);
            at = Put(5, at, Second, Second.TextStatic);
        }

        return HasHalves && !IsHalfOfDayFirst ? Put(8, at + SmallViewHalfGap, AmPm, AmPm.On) : at;

        float Put(int part, float left, Control tab, SpriteText text)
        {
            var length = text.GetTextSizeSimple(text.Text).X;
            var free = (tab as DynamicTimeTab)?.Container is { } room && text.HorizontalAlignment == HorizontalAlignment.Right ? room.DesignSize.X - length : 0;
            // Where the text begins in its tab, so that texts and not the wider tabs follow each
            // other. A right-aligned text of 20 in a container of 40 and a tab of 60 begins at (60
            // - 20 + 20) / 2 = 30.
            var inTab = (tab.DesignSize.X - length + free) / 2;
            _smallPlaces[part] = left - inTab;
            return left + length;
        }
    }

    /// <summary>Between both views the fields glide from one place to the other.</summary>
    private void Place()
    {
        var i = 0;
        foreach (var part in (ReadOnlySpan<Control>)[Year, Month, Day, Hour, Minute, Second, Colon1, Colon2, AmPm])
        {
            // From 100 in the small view to 40 in the full one, an alpha of 0.25 gives 85.
            part.BorderMin = part.BorderMin with { X = WholePixel(_smallPlaces[i] + ((_fullPlaces[i] - _smallPlaces[i]) * _tabViewAlpha)) };
            i++;
        }
    }
}
