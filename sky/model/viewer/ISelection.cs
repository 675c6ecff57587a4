using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The object that the user has chosen.</summary>
public interface ISelection
{
    SkyObject? SelectedObject { get; set; }
    SkyObjectType SelectedObjectType { get; }
    bool UnselectWhenOffscreen { get; }

    /// <summary>A tap, in pixels from the lower left corner.</summary>
    void OnClick(float x, float y);

    /// <summary>Pixels from the centre, z above 0 in front; and the squared distance, 0 behind.</summary>
    (Vector3 Position, float Depth) CalcObjectScreenPositionAndDepth(SkyObject obj);
    SkyObject? ObjectByScreenPosition(float x, float y);
    SkyObject? ObjectCaptionByScreenPosition(float x, float y);

    /// <summary>A tap on the name of the chosen object.</summary>
    Action<SkyObject>? OnSelectedCaptionClick { get; set; }

    /// <summary>Carries the new choice.</summary>
    event Action<SkyObject?>? SelectionChanged;
}
