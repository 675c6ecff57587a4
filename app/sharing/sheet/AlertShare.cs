namespace Ostrel.NoctovaPro;

/// <summary>The share sheet: a dialog with a row for each way out. It stays open, so that picture and text can follow each other.</summary>
public sealed class AlertShare : Alert
{
    private const float RowHeight = 54;

    private int _rows;

    // Of the box when it opened.
    private float _height;

    public void Add(string icon, string key, Func<ShareRow, Task> work)
    {
        var row = TemplateParts.Create<ShareRow>("Templates/Interface/ShareRow", ContentControl!.SceneObject)!;
        row.Icon.ShowIcon(icon);
        row.Text.Text = Localization.Localize(key, "share");
        row.BorderMax = new(0, _rows++ * RowHeight);
        ContentControl.DesignSize = new(0, _rows * RowHeight);
        row.OnButtonClick = async _ =>
        {
            // One at a time: a second click in a hurry means the first.
            row.MouseControl = false;
            try
            {
                await work(row);
            }
            finally
            {
                if (row.IsAlive())
                    row.MouseControl = true;
            }
        };
    }

    protected override void DidOpen()
    {
        base.DidOpen();
        _height = BoxControl!.DesignSize.Y;
    }

    /// <summary>A sentence that comes later moves the title up, and no row from under the pointer.</summary>
    protected override void UpdateLayout()
    {
        base.UpdateLayout();
        if (_height > 0)
            BoxControl!.BorderMin = BoxControl.BorderMin with { Y = BoxControl.DesignSize.Y - _height };
    }
}
