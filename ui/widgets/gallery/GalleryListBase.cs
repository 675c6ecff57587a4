using System.Globalization;
using System.Numerics;

namespace Ostrel.Interface.Gallery;

public delegate void PictureClickHandler(int index);
public delegate void PictureSizeChangedHandler();

/// <summary>Square pictures in rows, each row an item of the list. Only rows in view have cells.</summary>
/// <remarks>A subclass says how large a picture is, how many stand in a row and where.</remarks>
public class GalleryListBase : ListControl
{
    public const string RowPrefix = "row_";

    private const float Nothing = 1e-10f;

    // The cells in view, by the place of their picture.
    private readonly Dictionary<int, GridPicture> _pictures = [];
    private Vector2 _prevSize;
    private Vector2? _pictureSize;
    private int _rowLength;
    private bool _needLayoutForPictureView;

    // Asked for before the first layout, when no row had a height yet.
    private bool _startsAtEnd;

    public event PictureClickHandler? PictureClick;

    /// <summary>The list has another size, and its pictures too.</summary>
    public event PictureSizeChangedHandler? PictureSizeChanged;

    // Set by the template.
    public ImagesManager? ImagesManager { get; set; }
    public Template? RowTemplate { get; set; }
    public Template? PictureTemplate { get; set; }

    /// <summary>In points; worked out again when the list has another size.</summary>
    public Vector2 PictureSize => _pictureSize ??= FindPictureSize();
    public virtual int PicsInRow => 0;

    public int RowCount => PicsInRow > 0 && ImagesManager != null ? (ImagesManager.ImageCount + PicsInRow - 1) / PicsInRow : 0;

    /// <summary>After the manager has other pictures.</summary>
    public virtual void Init()
    {
        ScrollToItem(0, 0, animated: false);
        ResetContent();
    }

    /// <summary>Empties the manager too.</summary>
    public void Reset()
    {
        ImagesManager?.Reset();
        Init();
    }

    public void ScrollToLastItem(bool animated)
    {
        _startsAtEnd = _rowLength == 0;
        if (RowCount > 0)
            ScrollToItem(0, RowCount - 1, animated);
    }

    /// <summary>Asks the manager again for what is in view, as when a larger window needs larger pictures.</summary>
    public void ReloadPictures()
    {
        foreach (var (place, cell) in _pictures)
            ImagesManager?.InitPicture(cell, place);
    }

    /// <summary>How far a picture's lower left corner is from that of another control, in points. Out of view, the nearest one counts.</summary>
    public Vector2 GetPicturePos(int index, Control pictureView)
    {
        if (_needLayoutForPictureView || pictureView.PixelSize == Vector2.Zero)
        {
            pictureView.Layout(pictureView.Parent);
            _needLayoutForPictureView = false;
        }

        GridPicture? nearest = null;
        var distance = int.MaxValue;
        foreach (var (place, cell) in _pictures)
            if (Math.Abs(place - index) < distance)
                (nearest, distance) = (cell, Math.Abs(place - index));
        return nearest == null ? Vector2.Zero
            : ((pictureView.PixelSize / 2) + (nearest.PixelPosition - pictureView.PixelPosition) - (nearest.PixelSize / 2)) / pictureView.PixelScale;
    }

    public override int ItemCount(int section) => RowCount;

    public override Control? CreateItem(int section, int index)
    {
        if (ImagesManager == null || RowTemplate == null || PictureTemplate == null)
            return null;
        var row = RowTemplate.Create(SceneObject);
        row.Name = RowPrefix + index.ToString(CultureInfo.InvariantCulture);
        var first = index * PicsInRow;
        for (var i = first; i < Math.Min(first + PicsInRow, ImagesManager.ImageCount); i++)
            AddPicture(row, i);
        UIUtils.ChangeStyleRecursively(row, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return row.Get<Control>();
    }

    public override bool WillItemDestroy(Control ctrl, int section, int index)
    {
        foreach (var (place, cell) in _pictures)
            if (cell.Parent == ctrl)
                _pictures.Remove(place);
        return true;
    }

    public override void OnLayout()
    {
        var points = Size(inPoints: true);
        if ((points - _prevSize).LengthSquared() >= Nothing)
        {
            _prevSize = points;
            Refit();
        }

        base.OnLayout();
    }

    protected virtual Vector2 FindPictureSize() => Vector2.Zero;

    /// <summary>The left edge of a picture within its row, in points.</summary>
    protected virtual float PictureLeft(int column) => PictureSize.X * column;

    private bool IsAtEnd => _rowLength > 0 && VisibleItems.ContainsKey((0, ((ImagesManager?.ImageCount ?? 0) - 1) / _rowLength));

    private void Refit()
    {
        var (first, isAtEnd) = (FirstVisibleItem.Index * _rowLength, _startsAtEnd || IsAtEnd);
        _pictureSize = null;
        if (_rowLength == PicsInRow)
        {
            SimpleResetContent();
            foreach (var (place, cell) in _pictures)
                Place(cell, place);
        }
        else
        {
            ResetContent();
            _rowLength = PicsInRow;
        }

        // Whoever looks at a picture, or at the end, goes on looking at it.
        if (isAtEnd)
            ScrollToLastItem(animated: false);
        else if (_rowLength > 0)
            ScrollToItem(0, first / _rowLength, animated: false);
        _needLayoutForPictureView = true;
        PictureSizeChanged?.Invoke();
    }

    private void AddPicture(SceneObject row, int index)
    {
        var cell = PictureTemplate!.Create(row).Get<GridPicture>()!;
        Place(cell, index);
        (cell.PictureClick, cell.LeftByKey) = (_ => PictureClick?.Invoke(index), key => LeadKeyboardOn(index, key));
        ImagesManager!.InitPicture(cell, index);
        _pictures[index] = cell;
    }

    /// <summary>To the sides from picture to picture, up and down from row to row.</summary>
    private bool LeadKeyboardOn(int index, Key key)
    {
        var way = key switch { Key.Left => -1, Key.Right => 1, Key.Up => -PicsInRow, Key.Down => PicsInRow, _ => 0 };
        if (way == 0 || !_pictures.TryGetValue(index + way, out var next))
            return false;
        SceneObject.FindAny<BaseInterface>()?.LeadKeyboardTo(next);
        return true;
    }

    private void Place(GridPicture cell, int index)
    {
        cell.SetSize(PictureSize);
        cell.BorderMin = cell.BorderMin with { X = PictureLeft(index % PicsInRow) };
    }
}
