/*
 * Hands the pictures of one kind for one event to whoever asked.
 */
using Ostrel.Service.Media;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Media;

public delegate void CalendarEventMediaCompletionHandler(CalendarEvent e, CalendarEventMediaType type, MediaItem<ImageContent>[] media);
