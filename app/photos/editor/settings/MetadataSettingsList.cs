using Ostrel.NoctovaPro.PhotoEditor.Metadata;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>The settings of one group side by side. One of them is chosen.</summary>
public sealed class MetadataSettingsList : ListControl
{
    private const float ItemSize = 80, LeastOfMany = 96, Air = 8;
    private const int IconSize = 24;

    private IReadOnlyList<MetadataSetting> _settings = [];
    private FullMetadata _photo;
    private int _chosen;
    private float _width;
    private float _itemSize = ItemSize;
    private int _spacing;

    public event Action<int>? SettingClicked;

    /// <summary>Points to add between the items so that the last icon in view is cut in its middle, which tells that there are more.</summary>
    /// <param name="width">Of the list, like the other sizes in points.</param>
    /// <param name="scale">Pixels a point.</param>
    public static int FindSpacing(float width, int count, float itemSize, int iconSize, float scale)
    {
        if (width > itemSize * count || width <= 0)
            return 0;

        // From the left edge of the last item to the end of the list; a good end lies within the middle sixth of the icon.
        var shown = MathF.Ceiling(width / itemSize);
        var end = width - ((shown - 1) * itemSize);
        var (least, most) = (IconAt(5 / 12f), IconAt(7 / 12f));
        if (end >= least && end <= most)
            return 0;
        var spacing = ((end + itemSize - most) / shown) - 1;
        return Math.Max(0, (int)(MathF.Floor((spacing * scale) + 0.5f) / scale));

        float IconAt(float share) => ((itemSize - iconSize) / 2f) + (iconSize * share);
    }

    /// <summary>Of items that don't all fit, half of the last one in view is seen: a whole icon over half a word would look like a fault.</summary>
    /// <param name="name">Points that the longest name takes.</param>
    public static float FindItemSize(float width, int count, float name)
    {
        var (size, ofMany) = (Math.Max(ItemSize, name + Air), Math.Max(LeastOfMany, name + Air));
        return width >= size * count || width < 1.5f * ofMany ? size : width / (MathF.Floor((width / ofMany) - 0.5f) + 0.5f);
    }

    public void Init(IReadOnlyList<MetadataSetting> settings)
    {
        (_settings, _width) = (settings, 0);
        ResetContent();
        ScrollToPos(0, animated: false, discrete: false);
    }

    public void Refresh(FullMetadata photo, int chosen)
    {
        (_photo, _chosen) = (photo, chosen);
        UpdateVisibleItems((item, place) => ShowState((MetadataSettingsButton)item, place.Index));
    }

    public override int ItemCount(int section) => _settings.Count;
    public override float GetItemSpace(int section, int index) => _itemSize + _spacing;

    public override Control? CreateItem(int section, int index)
    {
        var item = TemplateParts.Create<MetadataSettingsButton>("Templates/Photos/EditorSetting", SceneObject, button =>
        {
            button.SetTitle(NameOf(_settings[index]));
            foreach (var look in button.SceneObject.Children)
                look.Find("icon")?.Get<Sprite>()?.ShowIcon(_settings[index].Icon);
            button.OnButtonClick = _ => SettingClicked?.Invoke(index);
        });
        if (item != null)
            ShowState(item, index);
        return item;
    }

    public override void OnLayout()
    {
        var width = Size(inPoints: true).X;
        if (width != _width)
        {
            (_width, _itemSize) = (width, FindItemSize(width, _settings.Count, LongestName()));
            _spacing = FindSpacing(width, _settings.Count, _itemSize, IconSize, PixelScale);
            SimpleResetContent();
        }

        base.OnLayout();
    }

    private static string NameOf(MetadataSetting setting) => Localization.Localize("PHOTO_VIEW_EDITOR_TAB_" + setting.Name);

    private float LongestName()
    {
        var (longest, style) = (0f, new TextStyle(InterfaceFonts.Regular.Font!, (int)(Styles.Instance.FontSizeByKey("CaptionSize") * PixelScale)));
        foreach (var setting in _settings)
            longest = Math.Max(longest, TextLayout.Of(NameOf(setting), style).Size.X);
        return longest / PixelScale;
    }

    private void ShowState(MetadataSettingsButton item, int index) => item.SetState(index == _chosen, _settings[index].IsOpen(_photo));
}
