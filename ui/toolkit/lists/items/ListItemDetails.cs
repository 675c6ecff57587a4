namespace Ostrel;

/// <summary>At the side of a row: shows that more lies behind it.</summary>
public class ListItemDetails : Control
{
    private ItemDetailsType _currentType;

    public enum ItemDetailsType
    {
        None,

        /// <summary>The row opens a group.</summary>
        Group,

        /// <summary>The row can be chosen, and the mark opens its group.</summary>
        SelectableGroup,
    }

    /// <summary>One mark for each type, by its number; any may be missing.</summary>
    public Control?[] DetailsControls { get; set; } = [];

    public ItemDetailsType CurrentType
    {
        get => _currentType;
        set
        {
            _currentType = value;
            for (var i = 0; i < DetailsControls.Length; i++)
                if (DetailsControls[i] is { } mark)
                    mark.SceneObject.Active = i == (int)value;
            DesignSize = Current?.DesignSize ?? default;
            SceneObject.Active = value != ItemDetailsType.None;
        }
    }

    public Action<Button>? OnDetailClick
    {
        set
        {
            if (Current?.SceneObject.Get<Button>() is { } button)
                button.OnButtonClick = value;
        }
    }

    private Control? Current => (int)_currentType < DetailsControls.Length ? DetailsControls[(int)_currentType] : null;
}
