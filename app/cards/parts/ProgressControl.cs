namespace Ostrel.NoctovaPro;

/// <summary>A row of dots, one for each page; that of the page shown is lit.</summary>
public sealed class ProgressControl : Control
{
    private Point[] _points = [];

    // From the template.
    public Template? PointTemplate { get; set; }

    /// <summary>Points between the dots.</summary>
    public int Offset { get; set; }

    public void Init(int count)
    {
        Clear();
        if (count <= 0 || PointTemplate is not { } template)
            return;
        _points = new Point[count];
        for (var i = 0; i < count; i++)
        {
            _points[i] = template.Create(SceneObject).Get<Point>()!;
            _points[i].BorderMin = _points[i].BorderMin with { X = (_points[i].DesignSize.X + Offset) * i };
        }

        var last = _points[^1];
        DesignSize = new(last.DesignSize.X + last.BorderMin.X, last.DesignSize.Y);
        SceneObject.SetLayer(SceneObject.Layer);
        UIUtils.ColorizeRecursively(SceneObject, Styles.Instance.ColorByKey);
    }

    /// <summary>Lights one dot; none outside the row.</summary>
    public void Select(int number)
    {
        for (var i = 0; i < _points.Length; i++)
            _points[i].TurnOn(i == number);
    }

    public void Clear()
    {
        foreach (var point in _points)
            point.SceneObject.Destroy();
        _points = [];
    }
}
