using System.Numerics;
using Ostrel.Interface.Blocks;

namespace Ostrel.NoctovaPro;

/// <summary>What a topic is about.</summary>
public sealed class TopicDescriptionList : ListControl
{
    private const float Highest = 240;

    private readonly List<InfoBlock> _infoBlocks = [];
    private Vector2 _prevSize;
    private double _scroll;
    private double _toldPosition;

    /// <summary>Points above each block.</summary>
    public float _spaceBetween { get; set; }

    public event NewsListScrollHandler? DescriptionScrolled;
    public event HrefClickedEventHandler? TextBlockHrefClick;

    /// <summary>Points that all of it takes, for the present width.</summary>
    public float Height => _infoBlocks.Sum(static block => block.Height);

    public void SetState(string description, float scroll)
    {
        ResetContent();
        foreach (var old in _infoBlocks)
            old.SceneObject.Destroy();
        _infoBlocks.Clear();
        foreach (var text in NewsText.Blocks(description))
        {
            if (BlockProvider.Template(text, BlockProvider.TemplateType.NewsFeed)?.Create(SceneObject).Get<InfoBlock>() is not { } block)
                continue;
            if (block is TextInfoBlock links)
                links.OpenHref += (_, link) => TextBlockHrefClick?.Invoke(link.Href);
            UIUtils.ChangeStyleRecursively(block.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
            block.TopSpace = _spaceBetween;
            block.SceneObject.Active = false;
            block.Init(text);
            _infoBlocks.Add(block);
        }
        (_scroll, _prevSize) = (scroll, default);
    }

    public override int ItemCount(int section) => _infoBlocks.Count;
    public override float GetItemSpace(int section, int index) => _infoBlocks[index].Height;
    public override Control? CreateItem(int section, int index) => _infoBlocks[index];
    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;

    /// <summary>Wraps the text.</summary>
    /// <param name="width">Points.</param>
    public void Fit(float width)
    {
        foreach (var block in _infoBlocks)
            block.UpdateSize(width, width);
    }

    /// <summary>In a narrow window it stands above the articles, and leaves them most of the room.</summary>
    public override void Layout(Control? parent)
    {
        Anchor[1] = Device.IsPortrait ? AnchorRule.MAX_SIDE : AnchorRule.BOTH_SIDE;
        DesignSize = DesignSize with { Y = Math.Min(Height, Highest) + _spaceBetween };
        CardRow.Centre(this, parent);
        base.Layout(parent);
    }

    public override void OnLayout()
    {
        var now = Size(true);
        if (now != _prevSize && now.X > 0)
        {
            var (row, isNew) = (TopRow, _prevSize == default);
            _prevSize = now;
            Fit(now.X);
            ReturnTo(row);
            if (isNew)
                ScrollToPos(_scroll, animated: false, discrete: false);
        }
        base.OnLayout();
        if (scrollPosition == _toldPosition)
            return;
        _toldPosition = scrollPosition;
        DescriptionScrolled?.Invoke((float)scrollPosition);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        discreteMagnet = false;
    }
}
