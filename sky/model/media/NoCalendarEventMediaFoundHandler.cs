/*
 * Tells whoever asked that no picture of one kind was found for an event.
 */
namespace Ostrel.Sky.Media;

public delegate void NoCalendarEventMediaFoundHandler(CalendarEventMediaType mediaType);
