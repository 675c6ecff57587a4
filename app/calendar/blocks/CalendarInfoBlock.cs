using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What is told about the chosen day. A swipe to the side leads to the next one.</summary>
public sealed class CalendarInfoBlock : ListControl
{
    // So many swipes fit into the block's width.
    private const float MoveLimit = 4;

    private IGridInfoBlockProvider? _infoBlockProvider;
    private SkyParams _skyParams;
    private float _moved;
    private (float Width, bool IsNarrow) _filledFor;

    /// <summary>-1 or 1.</summary>
    public Action<int>? SlideInfoBlock { get; set; }

    public override bool HasHorizontalRespond => true;

    public void UpdateInfo(SkyParams skyParams, IGridInfoBlockProvider gridProvider)
    {
        (_skyParams, _infoBlockProvider) = (skyParams, gridProvider);
        gridProvider.UpdateInfoBlock(skyParams, () =>
        {
            // The calendar may be closed by then.
            if (this.IsAlive())
                Reset();
        });
    }

    public void Reset()
    {
        ResetContent();
        ScrollToItem(0, 0, animated: false);
    }

    public override int ItemCount(int section) => _infoBlockProvider?.BlockCount(_skyParams) ?? 0;
    public override float GetItemSpace(int section, int index) => _infoBlockProvider?.BlockSpace(_skyParams, index, Size(inPoints: true).X) ?? 0;

    public override Control? CreateItem(int section, int index)
    {
        var block = _infoBlockProvider?.GetInfoBlock(_skyParams, index);
        UIUtils.ChangeStyleRecursively(block?.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return block;
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        base.OnMove(pos, deltaPos);
        _moved += deltaPos.X;
        var limit = (int)(Size(inPoints: true).X / MoveLimit * PixelScale);
        if (limit == 0 || Math.Abs(_moved) <= limit)
            return;
        var index = -Math.Sign(_moved);
        _moved += limit * index;
        SlideInfoBlock?.Invoke(index);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        _moved = 0;
    }

    public override void OnLayout()
    {
        // Rows may need another height at another width, and pictures are smaller in a narrow window.
        var room = (Size(inPoints: true).X, Device.IsPortrait);
        if (_filledFor != room)
        {
            _filledFor = room;
            MaxInset = InterfaceScript.ListInset;
            SimpleResetContent();
        }

        base.OnLayout();
    }
}
