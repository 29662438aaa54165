namespace Engine;

public class Row() : Line(down: false);
