namespace Ostrel;

/// <summary>The last row of a list that is fetched in parts: its picture turns into a wait wheel while the next part is on its way.</summary>
public class LoadMoreListItem : ListItem
{
    /// <summary>Holds icon and wheel; stands at the left of the row.</summary>
    public Control? PictureControl { get; set; }
    public Control? Icon { get; set; }
    public Control? Wheel { get; set; }

    public void StartWait()
    {
        Icon?.SetActive(false);
        Wheel?.SetActive(true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Left = PictureControl;
    }
}
