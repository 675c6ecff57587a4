namespace Ostrel.Sky;

/// <summary>Names the objects of a graph, each behind its colour, in one line or two.</summary>
public sealed class LegendControl : Control
{
    private LegendItem[] _items = [];
    private bool _needLayout;
    private float _width;

    // From the template. Lengths are in points.
    public Control FirstLine { get; set; } = null!;
    public Control SecondLine { get; set; } = null!;
    public Template LegendItemTemplate { get; set; } = null!;

    /// <summary>The number of the object follows, from 1.</summary>
    public string LinePastColorTag { get; set; } = "";
    public int ItemOffset { get; set; }
    public int LineSpacing { get; set; }
    public ISkyObjectsInfoProvider? OwnInfoProvider { get; set; }

    public ISkyObjectsInfoProvider? InfoProvider => OwnInfoProvider ?? ServiceInitializer.Instance<ISkyObjectsInfoProvider>();

    public void Init(SkyObject[]? objects)
    {
        Clean();
        if (objects == null)
            return;
        _items = new LegendItem[objects.Length];
        for (var i = 0; i < objects.Length; i++)
        {
            _items[i] = LegendItemTemplate.Create(FirstLine.SceneObject).Get<LegendItem>()!;
            _items[i].Init(InfoProvider.GetTitle(objects[i]) ?? "", $"{LinePastColorTag}{i + 1}");
        }
        _needLayout = true;
    }

    public void Clean()
    {
        foreach (var item in _items)
            item.SceneObject.Destroy();
        _items = [];
    }

    public float Height(float parentWidth) => CalculateHeight(parentWidth) + BorderMin.Y + BorderMax.Y;

    public override void OnLayout()
    {
        base.OnLayout();
        var width = Size(true).X;
        if (!_needLayout && width == _width)
            return;
        (_needLayout, _width) = (false, width);
        DesignSize = DesignSize with { Y = CalculateHeight(width) };
    }

    /// <summary>Shares the names among the lines: the first one that doesn't fit begins the second line.</summary>
    private float CalculateHeight(float parentWidth)
    {
        FirstLine.DesignSize = FirstLine.DesignSize with { X = -ItemOffset };
        SecondLine.DesignSize = SecondLine.DesignSize with { X = -ItemOffset };
        var (x, start, isWrapped) = (0f, 0f, false);
        foreach (var item in _items)
        {
            var width = item.DesignSize.X;
            if (!isWrapped && parentWidth - BorderMin.X - BorderMax.X <= x + width)
                (isWrapped, start) = (true, x);
            var line = isWrapped ? SecondLine : FirstLine;
            if (item.SceneObject.Parent != line.SceneObject)
                item.SceneObject.SetParent(line.SceneObject);
            line.DesignSize = line.DesignSize with { X = line.DesignSize.X + width + ItemOffset };
            var place = x - start;
            item.BorderMin = item.BorderMin with { X = place % 2 == 0 ? place : place - 1 };
            x += width + ItemOffset;
        }
        return FirstLine.DesignSize.Y + (isWrapped ? SecondLine.DesignSize.Y + LineSpacing : 0);
    }
}
