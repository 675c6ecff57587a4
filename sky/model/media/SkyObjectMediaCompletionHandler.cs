using Ostrel.Service.Media;

namespace Ostrel.Sky.Media;

public delegate void SkyObjectMediaCompletionHandler(SkyObject skyObject, SkyObjectMediaType type, MediaItem<ImageContent>[] media);
