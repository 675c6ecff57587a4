namespace Ostrel.NoctovaPro;

/// <summary>The share sheet: a dialog with a row for each way out. It stays open, so that picture and text can follow each other.</summary>
public sealed class AlertShare : Alert
{
    private const float RowHeight = 54;

    private int _rows;

    public void Add(string icon, string key, Func<ShareRow, Task> work)
    {
        var row = TemplateParts.Create<ShareRow>("Templates/Interface/ShareRow", contentControl!.SceneObject)!;
        row.icon.ShowIcon(icon);
        row.text.Text = Localization.Localize(key, "share");
        row.BorderMax = new(0, _rows++ * RowHeight);
        contentControl.DesignSize = new(0, _rows * RowHeight);
        row.OnButtonClick = async _ =>
        {
            // One at a time: a second click in a hurry means the first.
            row.MouseControl = false;
            await work(row);
            if (row.IsAlive())
                row.MouseControl = true;
        };
    }
}
