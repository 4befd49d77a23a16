#include "LookParts.h"

// The rules name node types, never all nodes: a font or color set on one control stands on that control's
// own node and wins there. Points grow with the texts of the desktop, and pixels don't: 8.25pt are the 11
// pixels of FontPoints.
const char* const platform::kLibraryStyle = R"css(
.vyxjp, .vyxjp dialog, .vyxjp notebook > stack, .vyxjp notebook > header {
    background-color: #ececec; background-image: none; color: black;
}
.vyxjp label, .vyxjp button, .vyxjp entry, .vyxjp spinbutton, .vyxjp checkbutton, .vyxjp radiobutton,
.vyxjp combobox, .vyxjp cellview, .vyxjp textview, .vyxjp treeview, .vyxjp list, .vyxjp menuitem {
    font-size: 8.25pt; color: black; text-shadow: none; -gtk-icon-shadow: none;
}
/* A theme would let the font glide to that size, and each step on the way is a new font that the process keeps.
   It would also let the marks of a new page fade in. */
.vyxjp entry, .vyxjp spinbutton, .vyxjp button, .vyxjp check, .vyxjp radio { transition-property: none; }
.vyxjp label:disabled, .vyxjp button:disabled, .vyxjp entry:disabled, .vyxjp spinbutton:disabled,
.vyxjp checkbutton:disabled, .vyxjp radiobutton:disabled, .vyxjp combobox:disabled, .vyxjp cellview:disabled,
.vyxjp textview:disabled, .vyxjp treeview:disabled, .vyxjp menuitem:disabled {
    color: #969696;
}
.vyxjp button {
    min-height: 16px; min-width: 14px; padding: 2px 8px;
    border: 1px solid #b5b5b5; border-radius: 3px; box-shadow: none;
    background-color: white; background-image: none;
}
.vyxjp button:hover { background-color: #f5f5f5; }
.vyxjp button:active, .vyxjp button:checked { background-color: #d8d8d8; }
.vyxjp button:focus { border-color: #3875d7; box-shadow: inset 0 0 0 1px #3875d7; }
.vyxjp button:disabled { background-color: #f5f5f5; }
.vyxjp button.flat { background-color: transparent; border-color: transparent; }
.vyxjp button.flat:hover { border-color: #c8c8c8; }
.vyxjp button.flat:focus { border-color: #3875d7; }
.vyxjp combobox button { padding: 2px 6px; }
.vyxjp entry, .vyxjp spinbutton {
    min-height: 15px; padding: 2px 4px 3px;
    border: 1px solid #b5b5b5; border-radius: 2px; box-shadow: none;
    background-color: white; background-image: none; caret-color: black;
}
.vyxjp entry:focus, .vyxjp spinbutton:focus { border-color: #3875d7; box-shadow: inset 0 0 0 1px #3875d7; }
.vyxjp entry.vyxjp-no-ring:focus, .vyxjp spinbutton.vyxjp-no-ring:focus {
    border-color: #b5b5b5; box-shadow: none;
}
.vyxjp entry:disabled, .vyxjp spinbutton:disabled { background-color: #f5f5f5; }
.vyxjp entry.flat { border: none; }
.vyxjp entry.flat.vyxjp-bare { min-width: 0; padding: 0 1px; box-shadow: none; background-color: transparent; }
.vyxjp spinbutton { padding: 0; min-height: 20px; }
.vyxjp spinbutton entry { padding: 0 4px; border: none; box-shadow: none; background-color: transparent; }
.vyxjp spinbutton button {
    min-width: 12px; padding: 0 2px; border-style: none none none solid; border-radius: 0;
}
.vyxjp check, .vyxjp radio {
    min-height: 12px; min-width: 12px; margin: 0 4px 0 0;
    border: 1px solid #969696; box-shadow: none; color: black;
    background-color: white; background-image: none;
}
.vyxjp checkbutton:focus check, .vyxjp radiobutton:focus radio, .vyxjp scale:focus slider {
    border-color: #3875d7; box-shadow: inset 0 0 0 1px #3875d7;
}
/* Themes make these marks from vector pictures, anew for every widget. */
.vyxjp check, .vyxjp radio { -gtk-icon-source: none; }
.vyxjp check:checked, .vyxjp check:indeterminate, .vyxjp radio:checked { -gtk-icon-source: builtin; }
.vyxjp check:disabled, .vyxjp radio:disabled { border-color: #b5b5b5; color: #969696; }
.vyxjp textview { padding: 2px 4px; background-color: white; }
.vyxjp frame > label { margin-right: 4px; }
.vyxjp textview text, .vyxjp treeview.view, .vyxjp list { background-color: white; color: black; }
.vyxjp textview text:disabled, .vyxjp treeview.view:disabled { background-color: #f5f5f5; color: #969696; }
.vyxjp selection, .vyxjp treeview.view:selected, .vyxjp row:selected, .vyxjp menuitem:hover {
    background-color: #3875d7; color: white;
}
/* Tab leaves a selection behind in every field, which would look like the focus. Its text is drawn a second
   time, over the first. */
.vyxjp entry:not(:focus) selection { background-color: transparent; color: transparent; }
.vyxjp treeview.view header button { border-style: none solid solid none; border-radius: 0; }
.vyxjp menu { background-color: white; border: 1px solid #b5b5b5; }
.vyxjp menuitem { padding: 2px 8px; min-height: 16px; }
.vyxjp scrollbar { background-color: #f5f5f5; border-color: #c8c8c8; }
.vyxjp trough { background-color: #d8d8d8; border-color: #b5b5b5; }
.vyxjp trough > slider { background-color: white; background-image: none; border-color: #969696; }
.vyxjp scrollbar slider { background-color: #969696; }
/* Where a scale has marks, themes draw another one, from pictures. */
.vyxjp scale slider {
    min-width: 16px; min-height: 16px; margin: -7px; border: 1px solid #969696; border-radius: 50%;
}
.vyxjp widget { border-color: #b5b5b5; }
.vyxjp separator { background-color: #c8c8c8; }
.vyxjp frame > border, .vyxjp scrolledwindow, .vyxjp notebook, .vyxjp notebook > header {
    border-color: #c8c8c8;
}
)css";
