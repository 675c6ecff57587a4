using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The state of a screen that shows a photo: it is shared with its own place and time.</summary>
public interface IPhotoMoment
{
    SkyParams Moment { get; }
}
