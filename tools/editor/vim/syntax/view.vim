" Colours for templates: copy or link this folder into ~/.vim/pack/sonha/start/view.
syn match viewKind "^\s*\zs\(sample\s\+\)\?[A-Z][A-Za-z0-9_]*"
syn match viewWord "\<[a-z][A-Za-z0-9_-]*\ze="
syn match viewCall "\<[A-Z][A-Za-z0-9_]*\ze("
syn region viewText start=+"+ skip=+\\.+ end=+"+ oneline
syn keyword viewKeyword in sample this index value yes no fill grow hidden
syn match viewComponent "^\s*+ .\+" contains=viewWord,viewText
syn match viewComment "^\s*#.*"
hi def link viewKind Type
hi def link viewWord Identifier
hi def link viewCall Function
hi def link viewText String
hi def link viewKeyword Keyword
hi def link viewComponent PreProc
hi def link viewComment Comment
